#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

class PlayerFirestoreData;

/// Synchronises the progress on this device with the player's document in the cloud. It uploads the progress
/// when the game saves, decides after a sign-in which of the two copies is valid, and restores the cloud's
/// copy. A town replaces a different town only if the player agrees.
class CloudSystem : public SceneSingleton<CloudSystem> {
 public:
  using Callback = std::function<void()>;
  using Document = std::shared_ptr<const PlayerFirestoreData>;

  /// Key of the time at which this town was last saved on this device.
  static constexpr const char* LocalSaveKey = "TownSaveDate";

  /// Whether a restore is running. No other restore starts meanwhile.
  static inline RunState<bool> isStartResetData;
  /// Whether the two copies have been compared in this run.
  static inline RunState<bool> isTryGetPlayerBaseData;

  /// Uploads the progress, if that is allowed. `done` is called when the upload is over, whether it succeeded
  /// or not. If the player has chosen to leave a different town in the cloud, nothing is uploaded until the
  /// copies are compared again.
  void TryUploadToFirestoreData(Callback done = nullptr);
  /// Uploads the town at the player's request. Compares the copies again, asks the player if this device
  /// can't decide which copy is valid, and tells the player if the upload fails. `done` gets whether the town
  /// is now in the cloud.
  void SaveNow(std::function<void(bool isSaved)> done = nullptr);
  /// Returns whether this town may be uploaded now.
  bool JustifyCanUploadNow() const;
  /// Returns whether the last save reached the cloud under a named account, with which the player can restore
  /// the town on any phone.
  bool IsTownSafe() const;
  /// Compares the copies and decides which one is valid. If `autoSignCheck` is true and the start is still
  /// waiting for the account, a player without progress gets the cloud's copy without a question.
  void JustifyFirestorePlayerData(bool autoSignCheck);
  /// Whether the player has asked for the restore. They then get no further question, and are told if it
  /// fails.
  enum class Asked { No, Yes };
  /// Restores the cloud's copy after a change of account. With `Asked::No`, which means that the phone has
  /// changed the account by itself, the player is asked first, unless they have no progress and the start is
  /// still waiting for the account.
  void ForceDownloadCloudData(Asked asked = Asked::Yes);
  /// Called when the player wants the cloud's copy. Asks them first, because that copy may be older.
  void RecoveryFirestorePlayerData();
  void TryChangeLocalDataFromFirestore(Document info);
  /// Restores the document during the start, which already shows a loading panel.
  void TryChangeLocalDataFromFirestore_WithoutLoading(Document info);

  /// Splits a version such as "1.12.3" into its parts. A part that isn't a number becomes 0; an empty text
  /// has no parts. Unused by this game.
  static std::vector<int32_t> GetAppVersion(const std::string& content);

 private:
  /// Which copy is valid.
  enum class Copy {
    Own,
    /// The cloud's copy, if the player agrees.
    Clouds,
    /// The cloud's copy can't be read, or a request has failed.
    Unknown
  };

  void Read(std::function<void(Document document)> done, Callback failed);
  /// Compares the copies, and uploads the town if it is valid. `done` gets `Copy::Own` after the upload, and
  /// `Copy::Unknown` after a failure.
  void Save(std::function<void(Copy copy)> done);
  void Upload(Callback done, Callback failed);
  /// Decides which copy is valid. If it may be the cloud's, asks the player, or restores it during the start.
  Copy Compare(const Document& document, bool autoSignCheck);
  /// Like `Compare`, but never takes a town of another account for this town, whatever its experience.
  Copy CompareWithOtherAccount(const Document& document, Asked asked);
  /// Uploads this town if the document is empty.
  void FillEmptyCloud(const Document& document);
  /// Asks the player whether the document shall replace this town, unless they have just declined it. One
  /// question is open at a time; it is about the newest document.
  void Ask(const Document& document);
  /// Returns whether the player has already declined the document in `offered_`.
  bool IsDeclined() const;
  /// Called when the player keeps this town. From then on, the town may replace the declined document as soon
  /// as it has as much experience. If the player had wanted to save the town, asks them whether to do so now.
  void Stay();
  /// Saves this town in place of the document with this date. The player has agreed.
  void SaveInPlaceOf(const std::string& date);
  void Begin(Document info, Asked asked);
  Routine Restore(Document info, Asked asked);
  /// Replaces the progress on this device with the document. This happens in a single frame, which the store
  /// writes as a whole, so that it never contains a mixture of both games. Returns false if the restore
  /// failed and the previous progress was put back.
  bool WriteBack(const PlayerFirestoreData& info);
  void ShowRestored();
  void TellWhyNotSaved();
  /// Saves this town in place of a document that can't be read. The player has agreed.
  void ReplaceUnreadable();

  enum class LastSave {
    Done,
    /// The cloud didn't respond, or refused the save.
    Failed,
    /// The document in the cloud is damaged.
    Unreadable
  };
  LastSave lastSave_ = LastSave::Done;
  /// The document that the player is asked about.
  Document offered_;
  /// Whether the open question came up because the player wanted to save this town.
  bool isAskedForSave_ = false;
  /// Date of the document that the player has declined last. Only their own request brings the question back
  /// in this run.
  std::string declined_;
};

}  // namespace tansy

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

/// Synchronizes the progress on this device (the local progress) with the player's document in the cloud.
/// Uploads the local progress when the game saves. After a sign-in, decides which of the two is valid, and
/// restores the document if necessary. If the two belong to different games, neither replaces the other
/// unless the player agrees.
class CloudSystem : public SceneSingleton<CloudSystem> {
 public:
  using Callback = std::function<void()>;
  using Document = std::shared_ptr<const PlayerFirestoreData>;

  /// Save key of the time at which the local progress was last saved.
  static constexpr const char* LocalSaveKey = "TownSaveDate";

  /// Whether a restore is running. Then no other restore can start.
  static inline RunState<bool> isStartResetData;
  /// Whether the local progress has been compared with the document since the game was started.
  static inline RunState<bool> isTryGetPlayerBaseData;

  /// Uploads the local progress if this is allowed. Calls `done` when the upload has succeeded, failed or was
  /// not allowed. If the player has chosen to keep a different game in the cloud, nothing is uploaded until
  /// the next comparison.
  void TryUploadToFirestoreData(Callback done = nullptr);
  /// Uploads the local progress at the player's request. Compares it with the document again, and asks the
  /// player if it is unclear which of them is valid. Shows a message if the upload fails. `done` receives
  /// whether the local progress is now in the cloud.
  void SaveNow(std::function<void(bool isSaved)> done = nullptr);
  /// Returns whether the local progress may be uploaded now.
  bool JustifyCanUploadNow() const;
  /// Returns whether the last upload succeeded and belongs to a named account, so that the player can restore
  /// it on any phone.
  bool IsTownSafe() const;
  /// Compares the local progress with the document and decides which of them is valid. If `autoSignCheck` is
  /// true, the game is still starting, and the player has no local progress, the document is restored without
  /// asking them.
  void JustifyFirestorePlayerData(bool autoSignCheck);
  /// Whether the player has requested the restore themselves. If so, they aren't asked again, and are told if
  /// the restore fails.
  enum class Asked { No, Yes };
  /// Restores the document after a change of the account. `Asked::No` means that the phone has changed the
  /// account automatically. Then the player is asked first, unless they have no local progress and the game
  /// is still starting.
  void ForceDownloadCloudData(Asked asked = Asked::Yes);
  /// Called when the player wants to restore the document. Asks them first, because it may be older than the
  /// local progress.
  void RecoveryFirestorePlayerData();
  void TryChangeLocalDataFromFirestore(Document info);
  /// Restores the document during the start of the game, when a loading panel is already open.
  void TryChangeLocalDataFromFirestore_WithoutLoading(Document info);

  /// Splits a version such as "1.12.3" into its parts. A part that isn't a number becomes 0. An empty string
  /// has no parts. Unused by this game.
  static std::vector<int32_t> GetAppVersion(const std::string& content);

 private:
  /// Which progress is valid: the local progress (`Own`) or the document in the cloud.
  enum class Copy {
    Own,
    /// The document, if the player agrees.
    Clouds,
    /// Unclear, because the document can't be read or a request has failed.
    Unknown
  };

  void Read(std::function<void(Document document)> done, Callback failed);
  /// Compares the local progress with the document, and uploads it if it is valid. `done` receives
  /// `Copy::Own` after the upload, and `Copy::Unknown` after a failure.
  void Save(std::function<void(Copy copy)> done);
  void Upload(Callback done, Callback failed);
  /// Decides which progress is valid. If the document may be valid, asks the player, or restores it if the
  /// game is still starting.
  Copy Compare(const Document& document, bool autoSignCheck);
  /// Like `Compare`, but handles local progress of another account. If it isn't based on the document, it
  /// never replaces the document without asking the player, even if it has more experience.
  Copy CompareWithOtherAccount(const Document& document, Asked asked);
  /// Uploads the local progress if the document is empty.
  void FillEmptyCloud(const Document& document);
  /// Asks the player whether the document should replace the local progress, unless they have just declined
  /// it. Only one question is open at a time. It always refers to the newest document.
  void Ask(const Document& document);
  /// Returns whether the player has already declined `offered_`.
  bool IsDeclined() const;
  /// Called when the player keeps the local progress. From then on, it may replace the declined document once
  /// it has at least as much experience. If the question came up because the player wanted to upload, asks
  /// them whether to do it now.
  void Stay();
  /// Replaces the document that has this date with the local progress. The player has agreed.
  void SaveInPlaceOf(const std::string& date);
  void Begin(Document info, Asked asked);
  Routine Restore(Document info, Asked asked);
  /// Replaces the local progress with the document. All data is written in a single frame, and therefore in
  /// one transaction, so that the saved data never contains a mixture of both. Returns false if the restore
  /// failed and the previous progress was put back.
  bool WriteBack(const PlayerFirestoreData& info);
  void ShowRestored();
  void TellWhyNotSaved();
  /// Replaces a document that can't be read with the local progress. The player has agreed.
  void ReplaceUnreadable();

  enum class LastSave {
    Done,
    /// The cloud didn't respond, or refused the save.
    Failed,
    /// The document in the cloud is damaged.
    Unreadable
  };
  LastSave lastSave_ = LastSave::Done;
  /// The document that the player is being asked about.
  Document offered_;
  /// Whether the question is open because the player wanted to upload the local progress.
  bool isAskedForSave_ = false;
  /// Date of the document that the player declined last. They aren't asked about it again until they request
  /// an upload or a restore, or restart the game.
  std::string declined_;
};

}  // namespace tansy

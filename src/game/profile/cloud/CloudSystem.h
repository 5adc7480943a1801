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

/// Keeps the progress on this device and the player's document in the cloud in step: uploads it when
/// the game saves, decides after a sign-in which of the two copies holds, and restores the cloud's.
/// No town takes the place of another one that it doesn't go on from, unless the player said so.
class CloudSystem : public SceneSingleton<CloudSystem> {
 public:
  using Callback = std::function<void()>;
  using Document = std::shared_ptr<const PlayerFirestoreData>;

  /// Key of the time at which this town was last saved on this device.
  static constexpr const char* LocalSaveKey = "TownSaveDate";

  /// A restore runs. Another one is not begun meanwhile.
  static inline RunState<bool> isStartResetData;
  /// The two copies have been compared in this run.
  static inline RunState<bool> isTryGetPlayerBaseData;

  /// Calls back when nothing of it is on its way any more, whether it went up or not. Once the player
  /// has left another town in the cloud, nothing goes up until the copies are compared again.
  void TryUploadToFirestoreData(Callback done = nullptr);
  /// Uploads the town because the player wants it saved: compares the copies again, asks again if this
  /// device can't decide which one holds, and tells the player if it fails. `done` gets whether the cloud
  /// has the town now.
  void SaveNow(std::function<void(bool isSaved)> done = nullptr);
  /// Whether this town is kept in the cloud, as far as this device can tell.
  bool JustifyCanUploadNow() const;
  /// Whether the last save reached the cloud, under a named account that opens the town on any phone.
  bool IsTownSafe() const;
  /// Decides which of the copies holds. At the first sign-in on this device a player without any
  /// progress gets the cloud's without a question, as long as the start waits for it.
  void JustifyFirestorePlayerData(bool autoSignCheck);
  /// Whether somebody wants the restore, and is to be told when it fails.
  enum class Asked { No, Yes };
  /// Restores the cloud's copy after a change of the account. When the phone has changed it by itself,
  /// only the start does so without a question.
  void ForceDownloadCloudData(Asked asked = Asked::Yes);
  /// The player wants the cloud's copy. Asks first, as it may be an older one.
  void RecoveryFirestorePlayerData();
  void TryChangeLocalDataFromFirestore(Document info);
  /// While the start still shows its own loading panel.
  void TryChangeLocalDataFromFirestore_WithoutLoading(Document info);

  /// The parts of "1.12.3"; 0 for one that is no number, and none for an empty text.
  static std::vector<int32_t> GetAppVersion(const std::string& content);

 private:
  /// The copy that holds.
  enum class Copy {
    Own,
    /// If the player agrees.
    Clouds,
    /// This version can't tell.
    Unknown
  };

  void Read(std::function<void(Document document)> done, Callback failed);
  /// Calls back with `Copy::Own` once the town is uploaded, and with `Copy::Unknown` after a failure.
  void Save(std::function<void(Copy copy)> done);
  void Upload(Callback done, Callback failed);
  Copy Compare(const Document& document, bool autoSignCheck);
  /// Like `Compare`, but takes another account's town for what it is, whatever its experience.
  Copy CompareWithOtherAccount(const Document& document, Asked asked);
  void FillEmptyCloud(const Document& document);
  /// Asks the player whether the document shall replace this town, unless they have just declined it. One
  /// question is open at a time; it is about the newest document.
  void Ask(const Document& document);
  /// Whether the player has declined the document that they would be asked about.
  bool IsDeclined() const;
  /// Called when the player keeps this town. It may replace the declined document once it has as much
  /// experience. If the player wanted to save it, they are asked whether it shall do so now.
  void Stay();
  /// Saves this town in place of the document with this date. The player has agreed.
  void SaveInPlaceOf(const std::string& date);
  void Begin(Document info, Asked asked);
  Routine Restore(Document info, Asked asked);
  /// All in one frame, which the store keeps whole: what it holds is one game or the other.
  bool WriteBack(const PlayerFirestoreData& info);
  void ShowRestored();
  void TellWhyNotSaved();
  /// Saves this town in place of a document that can't be read. The player has agreed.
  void ReplaceUnreadable();

  enum class LastSave {
    Done,
    /// The cloud didn't answer, or refused.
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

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

/// Keeps a copy of the player's progress in the cloud. The progress on this device is called the local
/// progress, and its copy the cloud document. Uploads the local progress every few minutes. After a
/// sign-in, decides which of the two is valid, and restores the cloud document if necessary. If the cloud
/// document isn't just an earlier state of the local progress, the player decides which of them to keep.
class CloudSystem : public SceneSingleton<CloudSystem> {
 public:
  using Callback = std::function<void()>;
  using Document = std::shared_ptr<const PlayerFirestoreData>;

  /// Save key of the time at which the local progress was last saved.
  static constexpr const char* LocalSaveKey = "TownSaveDate";

  /// Whether the cloud document is being restored. During a restore, no other restore can start.
  static inline RunState<bool> isStartResetData;
  /// Whether the local progress has been compared with the cloud document since the game was started. Reset
  /// to false if a download from the cloud fails, so that the next upload compares them again.
  static inline RunState<bool> isTryGetPlayerBaseData;

  /// Uploads the local progress if this is allowed. Always calls `done` at the end, even if nothing was
  /// uploaded. If the player has declined to restore the cloud document, nothing is uploaded until they sign
  /// in again, request an upload (`SaveNow`), or restart the game.
  void TryUploadToFirestoreData(Callback done = nullptr);
  /// Uploads the local progress because the player has requested it. First compares it with the cloud
  /// document, and asks the player if it is unclear which of them is valid. Shows a message if the upload
  /// fails. Passes to `done` whether the local progress is now in the cloud.
  void SaveNow(std::function<void(bool isSaved)> done = nullptr);
  /// Returns whether the local progress may be uploaded now.
  bool JustifyCanUploadNow() const;
  /// Returns whether the local progress is kept in the cloud for a named account: uploads are possible, and
  /// the last one hasn't failed. The player can then restore their progress on any phone.
  bool IsTownSafe() const;
  /// Compares the local progress with the cloud document and decides which of them is valid. Asks the player
  /// before it restores the cloud document. Only restores it without asking if `autoSignCheck` is true, the
  /// game is still starting, and there is no local progress.
  void JustifyFirestorePlayerData(bool autoSignCheck);
  /// Whether the player has requested or accepted the restore of the cloud document. If so, they aren't asked
  /// again, and see a message if the restore fails.
  enum class Asked { No, Yes };
  /// Called after a change of the account. Restores the cloud document, unless it is empty or contains an
  /// earlier state of the local progress. With `Asked::No`, asks the player first, unless the game is still
  /// starting and there is no local progress.
  void ForceDownloadCloudData(Asked asked = Asked::Yes);
  /// Called when the player wants to restore the cloud document. Asks them to confirm this, because the cloud
  /// document may be older than the local progress.
  void RecoveryFirestorePlayerData();
  void TryChangeLocalDataFromFirestore(Document info);
  /// Restores the cloud document without opening a loading panel. Called during the start of the game, when a
  /// loading panel is already open.
  void TryChangeLocalDataFromFirestore_WithoutLoading(Document info);

  /// Splits a version such as "1.12.3" into its parts. A part that isn't a number becomes 0. An empty string
  /// has no parts. Unused by this game.
  static std::vector<int32_t> GetAppVersion(const std::string& content);

 private:
  /// The result of a comparison: which copy of the player's progress is valid. `Own` is the local progress.
  enum class Copy {
    Own,
    /// The cloud document, if the player agrees to restore it.
    Clouds,
    /// Unclear, because the cloud document can't be read or a request has failed.
    Unknown
  };

  void Read(std::function<void(Document document)> done, Callback failed);
  /// Compares the local progress with the cloud document, and uploads the local progress if it is the valid
  /// one. Passes the result of the comparison to `done`: `Copy::Own` after a successful upload, and
  /// `Copy::Unknown` after any failure.
  void Save(std::function<void(Copy copy)> done);
  void Upload(Callback done, Callback failed);
  /// Decides whether the local progress or the cloud document is valid. If the cloud document may be valid,
  /// asks the player whether to restore it. Only restores it without asking if `autoSignCheck` is true, the
  /// game is still starting, and there is no local progress.
  Copy Compare(const Document& document, bool autoSignCheck);
  /// Like `Compare`, but also for local progress that belongs to another account than the signed-in one. Such
  /// progress may only replace the cloud document without asking the player if the document is empty or
  /// contains an earlier state of this progress.
  Copy CompareWithOtherAccount(const Document& document, Asked asked);
  /// Uploads the local progress if the cloud document is empty.
  void FillEmptyCloud(const Document& document);
  /// Asks the player whether the cloud document should replace the local progress. Does nothing if they have
  /// already declined this document. Only one question is open at a time, and it always refers to the newest
  /// document.
  void AskToRestore(const Document& document);
  /// Returns whether the player has already declined to restore the document `offeredDocument_`.
  bool IsDeclined() const;
  /// Called when the player declines the cloud document and keeps the local progress. If they were asked
  /// because they wanted to upload, asks them whether to replace the document now. Otherwise, a later upload
  /// may replace the document once the local progress has at least as much experience.
  void KeepLocalProgress();
  /// Uploads the local progress in place of the cloud document that has the upload date `date`. Called when
  /// the player has agreed to this.
  void SaveInPlaceOf(const std::string& date);
  void BeginRestore(Document info, Asked asked);
  Routine Restore(Document info, Asked asked);
  /// Replaces the local progress with the cloud document. All data is written in a single frame, and
  /// therefore in one transaction of the save file, so that the saved data never contains a mixture of both.
  /// If the restore fails, puts the previous progress back and returns false.
  bool WriteBack(const PlayerFirestoreData& info);
  void ShowRestored();
  void TellWhyNotSaved();
  /// Replaces a cloud document that can't be read with the local progress. Called when the player has agreed
  /// to this.
  void ReplaceUnreadable();

  enum class LastSave {
    Done,
    /// The cloud didn't respond, rejected the upload, or has a document from a later version of the game.
    Failed,
    /// The document in the cloud is damaged.
    Unreadable
  };
  LastSave lastSave_ = LastSave::Done;
  /// The cloud document that the player is asked to restore.
  Document offeredDocument_;
  /// Whether the player was asked about the cloud document because they wanted to upload the local progress.
  bool isAskedForSave_ = false;
  /// Date of the cloud document that the player last declined to restore. They aren't asked about this
  /// document again until they request an upload or a restore, or restart the game.
  std::string declinedDate_;
};

}  // namespace tansy

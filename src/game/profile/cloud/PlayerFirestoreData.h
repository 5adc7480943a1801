#pragma once

#include <string>

#include "base/DateTime.h"
#include "base/Json.h"
#include "base/RunState.h"

namespace tansy {

/// The player's whole progress as a JSON document, which is stored in the cloud. Each system of the game
/// provides its own part of the document and restores it. `CloudSystem` decides when documents are uploaded
/// and restored.
class PlayerFirestoreData {
 public:
  /// Version of the document's format that this version of the game writes.
  static constexpr int32_t GameDataVersion = 1;
  static constexpr const char* CollectionName = "player_data_2";

  /// Returns the document with the progress on this device, which is uploaded to the cloud.
  static PlayerFirestoreData& Instance() { return *instance_; }
  /// The time of the last upload of the progress on this device; `DateTime::Min` if it was never uploaded.
  static DateTime& FirestoreDataDate() { return *dataDate_; }

  enum class Content {
    /// The document is empty or contains no progress.
    None,
    /// The document was written by a later version of the game. This version must neither restore nor replace
    /// it, because it may contain progress that this version doesn't know.
    Newer,
    Damaged,
    SavedGame
  };
  PlayerFirestoreData() = default;
  /// Reads a document from the cloud. `GetContent` returns whether it can be used.
  explicit PlayerFirestoreData(const std::string& text);
  Content GetContent() const { return content_; }
  int32_t Experience() const;
  int32_t CurrentExpLevel() const;
  /// Returns whether customer support has marked this document, so that it replaces the progress on the
  /// player's device.
  bool needDownload() const;
  /// Returns the time at which the document was uploaded, as text. Because each upload has another time, it
  /// also identifies the document.
  std::string dataDate() const { return document_["dataDate"].ToText(); }

  /// Returns the id of the account to which the document was uploaded.
  std::string firebaseID() const { return document_["firebaseID"].ToText(); }
  /// Returns the id of the player on the phone from which the document was uploaded
  /// (`PlayerData::GetLocalPlayerID`).
  std::string localid() const { return document_["localid"].ToText(); }

  /// Builds the document from the player's current progress and returns it as JSON text. Returns an empty
  /// string if one of the systems throws an exception.
  std::string LocalToFirestoreJson();
  /// Replaces the player's progress with this document. Call `GameManager::LoadGameData` afterwards, because
  /// some systems load the new data only there. If a system throws an exception, puts the previous progress
  /// back and rethrows the exception.
  void FirestoreDataToLocalData() const;
  /// Called when this document was uploaded or restored. Sets `FirestoreDataDate` to its date.
  void OnSetFirestoreSuccess() const;

 private:
  static Json Build();
  static void Restore(const Json& document);
  Content ClassifyDocument() const;

  Json document_;
  Content content_ = Content::None;

  static inline RunState<PlayerFirestoreData> instance_;
  static inline RunState<DateTime> dataDate_;
};

}  // namespace tansy

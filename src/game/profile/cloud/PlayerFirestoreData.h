#pragma once

#include <string>

#include "base/DateTime.h"
#include "base/Json.h"
#include "base/RunState.h"

namespace tansy {

/// The player's whole progress as one JSON document, as it is stored in the cloud. Each system provides its
/// own record and reads it back. `CloudSystem` decides when documents are uploaded and restored.
class PlayerFirestoreData {
 public:
  /// Version of the format that this version of the game writes.
  static constexpr int32_t GameDataVersion = 1;
  static constexpr const char* CollectionName = "player_data_2";

  /// Returns the document that is uploaded.
  static PlayerFirestoreData& Instance() { return *instance_; }
  /// Time at which the local progress was last saved in the cloud; `DateTime::Min` if it wasn't.
  static DateTime& FirestoreDataDate() { return *dataDate_; }

  enum class Content {
    /// The document is empty or contains no progress.
    None,
    /// The document was written by a later version of the game. This version can't know what would be lost in
    /// a restore or an upload.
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
  /// Returns whether customer support wants this document to replace the local progress.
  bool needDownload() const;
  /// Returns the time of the upload as text. It also serves as the id of the upload.
  std::string dataDate() const { return document_["dataDate"].ToText(); }

  /// Returns the id of the account that the document was uploaded for.
  std::string firebaseID() const { return document_["firebaseID"].ToText(); }
  /// Returns the local player id of the phone that uploaded the document.
  std::string localid() const { return document_["localid"].ToText(); }

  /// Builds the document from the current progress and returns it as text. Returns an empty string if one of
  /// the systems throws.
  std::string LocalToFirestoreJson();
  /// Replaces the current progress with this document, both in the saved data and in every system. If a
  /// member is missing, its part of the progress stays as it is, except for a few parts that are then
  /// cleared. If a system throws, the previous progress is put back and the exception is rethrown.
  void FirestoreDataToLocalData() const;
  /// Sets `FirestoreDataDate` to the time of this document.
  void OnSetFirestoreSuccess() const;

 private:
  static Json Build();
  static void Restore(const Json& document);
  Content Check() const;

  Json document_;
  Content content_ = Content::None;

  static inline RunState<PlayerFirestoreData> instance_;
  static inline RunState<DateTime> dataDate_;
};

}  // namespace tansy

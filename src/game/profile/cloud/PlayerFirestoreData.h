#pragma once

#include <string>

#include "base/DateTime.h"
#include "base/Json.h"
#include "base/RunState.h"

namespace tansy {

/// The player's whole progress as one document, in the form in which it is stored in the cloud. Each system
/// provides a record of its own and reads it back. `CloudSystem` decides when documents are uploaded and
/// restored.
class PlayerFirestoreData {
 public:
  /// Version of the format that this version of the game writes.
  static constexpr int32_t GameDataVersion = 1;
  static constexpr const char* CollectionName = "player_data_2";

  /// The document that is uploaded.
  static PlayerFirestoreData& Instance() { return *instance_; }
  /// Time of this town's newest save in the cloud; `DateTime::Min` if there is none.
  static DateTime& FirestoreDataDate() { return *dataDate_; }

  enum class Content {
    /// The document is empty or contains no progress.
    None,
    /// A later version of the game has written the document. This version can't know what a restore or an
    /// upload would lose.
    Newer,
    Damaged,
    SavedGame
  };
  PlayerFirestoreData() = default;
  /// Reads a document from the cloud. `GetContent` tells whether it can be used.
  explicit PlayerFirestoreData(const std::string& text);
  Content GetContent() const { return content_; }
  int32_t Experience() const;
  int32_t CurrentExpLevel() const;
  /// Returns whether the support wants this document to replace the progress on the device.
  bool needDownload() const;
  /// The time of the save, as the text in the document. It also identifies the save.
  std::string dataDate() const { return document_["dataDate"].ToText(); }

  /// Id of the account that the document was saved for.
  std::string firebaseID() const { return document_["firebaseID"].ToText(); }
  /// The local player id on the phone that saved the document.
  std::string localid() const { return document_["localid"].ToText(); }

  /// Builds the document from the current progress and returns its text; empty if one of the systems fails.
  std::string LocalToFirestoreJson();
  /// Replaces the current progress with this document, in the store and in every system. If a member is
  /// missing, its part of the progress stays as it is, except for a few parts that are then cleared. If a
  /// system throws, the previous progress is put back and the exception is rethrown.
  void FirestoreDataToLocalData() const;
  /// Sets `FirestoreDataDate` to the time at which this document was saved.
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

#pragma once

#include <string>

#include "base/DateTime.h"
#include "base/Json.h"
#include "base/RunState.h"

namespace tansy {

/// The whole progress of a player as one document, the way it travels to the cloud. Every system
/// hands over a record of its own and takes it back. When a document travels is the cloud system's
/// matter.
class PlayerFirestoreData {
 public:
  /// The form of the documents that this version writes.
  static constexpr int32_t GameDataVersion = 1;
  static constexpr const char* CollectionName = "player_data_2";

  /// The one that is uploaded.
  static PlayerFirestoreData& Instance() { return *instance_; }
  /// Of the newest save of this town that the cloud has; `DateTime::Min` for none.
  static DateTime& FirestoreDataDate() { return *dataDate_; }

  enum class Content {
    /// Nothing that a game could begin from.
    None,
    /// Written by a later version, so nothing here can tell what would be lost.
    Newer,
    Damaged,
    SavedGame
  };
  PlayerFirestoreData() = default;
  /// A document of the cloud.
  explicit PlayerFirestoreData(const std::string& text);
  Content GetContent() const { return content_; }
  int32_t Experience() const;
  int32_t CurrentExpLevel() const;
  /// Somebody outside the game wants this document to be taken.
  bool needDownload() const;
  /// As it stands in the document. Two saves of one phone have different ones, and so have two phones.
  std::string dataDate() const { return document_["dataDate"].ToText(); }

  /// The account that it was saved for.
  std::string firebaseID() const { return document_["firebaseID"].ToText(); }
  /// The local player id of the phone that saved it.
  std::string localid() const { return document_["localid"].ToText(); }

  /// The present progress; empty when one of the systems fails.
  std::string LocalToFirestoreJson();
  /// Puts this document in place of the present progress, in the store and with every system. A member
  /// that is missing isn't restored. When a system fails, everything is as it was before, and the
  /// error goes on.
  void FirestoreDataToLocalData() const;
  /// Remembers when this document was saved.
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

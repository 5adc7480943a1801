#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/Delegate.h"
#include "base/Members.h"
#include "base/RunState.h"
#include "engine/routines/Routine.h"
#include "sdk/foundation/core/ConfigDocument.h"
#include "sdk/foundation/core/Promise.h"

namespace tansy::Osprey::Config {

/// The configuration document in use, with its version and its source.
struct ConfigModel {
  static constexpr std::string_view SaveData_ConfigInfo = "net_config_{0}";
  static constexpr std::string_view SaveData_ETag = "net_config_t{0}";

  int64_t Version = 0;
  /// The document in use; nullptr until a valid one was loaded.
  std::shared_ptr<const ConfigDocument> ConfigInfo;
  /// The document that ships with the game; expires when a newer one replaces it.
  std::weak_ptr<const ConfigDocument> Shipped;
  std::string CdnRemoteUrl;
  std::string ETagLastStr;
};

/// Provides the configuration tables and tuning values, which are all entries of one document. The game ships
/// with a document. If the content server has a newer one, it is downloaded, replaces the shipped one
/// immediately, and is saved for the next start.
class ConfigService {
 public:
  /// Loads the shipped document, replaces it with the saved one if that is newer, and starts to look for an
  /// update on the server. The promise is resolved without waiting for the update. If `firstUnRequest` is
  /// true, the very first start of the game sends no request to the server.
  static Promises::PromiseRef<> Initialize(bool firstUnRequest = false);
  static void LoadNetConfig();
  /// Returns whether the document in use is the one that ships with the game, not a newer one from the
  /// server.
  static bool IsShipped() { return model_->ConfigInfo && model_->ConfigInfo == model_->Shipped.lock(); }

  /// Returns an entry as text: objects and lists as JSON, and an empty string if there is no such entry.
  /// First searches for the key in lower case, then for the key as it is.
  static std::string GetJson(const std::string& key);
  /// Reads an entry as a T. Returns false if there is no such entry. If the entry can't be read as a T,
  /// returns true and an empty T.
  template <class T>
  static bool TryGetValue(const std::string& key, T& value) {
    const std::optional<std::string_view> entry = Find(key);
    if (!entry) return false;
    value = T();
    Read(key, [&] { value = ReadRecord<T>(Json::Parse(*entry)); });
    return true;
  }
  /// Reads a value that can differ between groups of players ("segments"). If the player's own segment has no
  /// value for the key, reads that of the segment "default". Returns false if neither has a value, or if the
  /// value can't be read.
  template <class T>
  static bool TryGetProductSegmentValue(const std::string& key, T& config) {
    const Json found = FindInSegment(key);
    config = T();
    return !found.IsNull() && Read(key, [&] { config = ReadRecord<T>(found); });
  }

  /// Raised after each attempt to update the document, even if nothing new was downloaded. The argument is
  /// the document that is now in use.
  static inline RunState<Multicast<const ConfigDocument&>> DownLoadSuccess;
  /// Raised if `Initialize` can't load the shipped document, so that there is no document at all.
  static inline RunState<Multicast<>> DownloadError;

 private:
  static std::optional<std::string_view> Find(const std::string& key);
  static Json FindInSegment(const std::string& key);
  /// Calls `read`. If that throws an Error, logs a warning and returns false.
  static bool Read(std::string_view key, const std::function<void()>& read);

  static void UseShippedDocument(std::string text, const Promises::PromiseRef<>& promise);
  static void LoadSaveData();
  static void RequestNetConfigJson();
  static Routine GetNetConfigHead();
  static Routine YieldGetNetConfig();
  static void TakeDownload(const std::string& body, const std::string& eTag);
  static void LoadComplete();
  static std::string RequestAddress();

  static inline RunState<ConfigModel> model_;
  static inline RunState<bool> IsFirstUnRequest;
};

}  // namespace tansy::Osprey::Config

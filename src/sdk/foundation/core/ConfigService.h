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
  /// nullptr until a document was accepted.
  std::shared_ptr<const ConfigDocument> ConfigInfo;
  std::string CdnRemoteUrl;
  std::string ETagLastStr;
};

/// Provides the configuration tables and tuning values, which all come in one document. A document ships with
/// the game. A newer one is downloaded from the content server, used at once, and saved for the next start.
class ConfigService {
 public:
  /// Loads the shipped document, replaces it by the saved one if that is newer, and starts the update. The
  /// promise is settled before any download has ended. With `firstUnRequest`, the very first start sends no
  /// request to the server.
  static Promises::PromiseRef<> Initialize(bool firstUnRequest = false);
  static void LoadNetConfig();

  /// Returns the entry's text: JSON for objects and lists, empty if the entry is absent. The lower-case key
  /// is tried first.
  static std::string GetJson(const std::string& key);
  /// Returns false if there is no such entry. If the entry can't be read as a T, returns true and an empty T.
  template <class T>
  static bool TryGetValue(const std::string& key, T& value) {
    const std::optional<std::string_view> entry = Find(key);
    if (!entry) return false;
    value = T();
    Read(key, [&] { value = ReadRecord<T>(Json::Parse(*entry)); });
    return true;
  }
  /// Reads the value that the player's segment has for the key, or else the value of the segment "default".
  /// Returns false if there is none or it can't be read.
  template <class T>
  static bool TryGetProductSegmentValue(const std::string& key, T& config) {
    const Json found = FindInSegment(key);
    config = T();
    return !found.IsNull() && Read(key, [&] { config = ReadRecord<T>(found); });
  }

  /// Raised after each update: `DownLoadSuccess` with the document in use, even if nothing new was
  /// downloaded, or `DownloadError` if there is no document.
  static inline RunState<Multicast<const ConfigDocument&>> DownLoadSuccess;
  static inline RunState<Multicast<>> DownloadError;

 private:
  static std::optional<std::string_view> Find(const std::string& key);
  static Json FindInSegment(const std::string& key);
  /// Calls `read`. If that throws an Error, logs a warning and returns false.
  static bool Read(std::string_view key, const std::function<void()>& read);

  static void Accept(std::string text, const Promises::PromiseRef<>& promise);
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

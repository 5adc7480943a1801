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

/// The configuration document in use and what is known of it.
struct ConfigModel {
  static constexpr std::string_view SaveData_ConfigInfo = "net_config_{0}";
  static constexpr std::string_view SaveData_ETag = "net_config_t{0}";

  int64_t Version = 0;
  /// None before one was accepted.
  std::shared_ptr<const ConfigDocument> ConfigInfo;
  std::string CdnRemoteUrl;
  std::string ETagLastStr;
};

/// All configuration tables and tuning values travel in one document. One ships
/// with the game; a newer one is fetched from the content server, used at once and
/// kept for the next start.
class ConfigService {
 public:
  /// Loads the shipped document, applies the kept one when it is newer, and starts
  /// the update. Settled before any download has ended. With `firstUnRequest` the
  /// very first start asks the server nothing.
  static Promises::PromiseRef<> Initialize(bool firstUnRequest = false);
  static void LoadNetConfig();

  /// The entry's text: JSON for objects and lists; empty when it is absent. The
  /// lower-case key is tried first.
  static std::string GetJson(const std::string& key);
  /// False when there is no such entry. One that does not read as a T gives an empty T.
  template <class T>
  static bool TryGetValue(const std::string& key, T& value) {
    const std::optional<std::string_view> entry = Find(key);
    if (!entry) return false;
    value = T();
    Read(key, [&] { value = ReadRecord<T>(Json::Parse(*entry)); });
    return true;
  }
  /// What the player's segment has for the key, else what "default" has.
  template <class T>
  static bool TryGetProductSegmentValue(const std::string& key, T& config) {
    const Json found = FindInSegment(key);
    config = T();
    return !found.IsNull() && Read(key, [&] { config = ReadRecord<T>(found); });
  }

  /// A document is in use after the update, or none is.
  static inline RunState<Multicast<const ConfigDocument&>> DownLoadSuccess;
  static inline RunState<Multicast<>> DownloadError;

 private:
  static std::optional<std::string_view> Find(const std::string& key);
  static Json FindInSegment(const std::string& key);
  /// Whether that went well: a damaged entry costs itself, and the log says why.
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

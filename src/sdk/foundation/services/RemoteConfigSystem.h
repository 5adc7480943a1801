#pragma once

#include <string>
#include <unordered_map>
#include <variant>
#include <vector>

#include "base/RunState.h"

namespace tansy::Osprey::RemoteConfig {

/// Values that the developers configure remotely, by key. Each is requested from the service SDK once and
/// cached until the SDK announces new values.
class RemoteConfigSystem {
 public:
  static RemoteConfigSystem& Instance() { return *_instance; }

  /// Starts to listen for new values.
  static void Initialize();
  /// Returns 0 if the key has no number; `def` is ignored.
  static int32_t GetRemoteConfig_Int(const std::string& key, int32_t def = 0);
  /// Returns an empty text if the key has none.
  static std::string GetRemoteConfig_String(const std::string& key);

 private:
  bool isInitialize = false;
  /// Values as they were read. Once a value was read as a number, it is cached as a number.
  std::unordered_map<std::string, std::variant<int32_t, std::string>> cache;

  static inline RunState<RemoteConfigSystem> _instance;
};

/// Groups of rewards that are configured remotely. One reward of a group is drawn at random.
class RemoteConfigGroupReward {
 public:
  static RemoteConfigGroupReward& Instance() { return *_instance; }

  static constexpr std::string_view GROUP_REWARD_LIST = "group_";

  /// Returns the names of the group's rewards, or an empty list if the key doesn't name a group.
  static const std::vector<std::string>& TryGetGroupRewardList(const std::string& groupName);
  /// Returns an empty text if the group is empty or unknown.
  static std::string TryGetOneInGroupReward_ByRandom(const std::string& groupName);

 private:
  std::unordered_map<std::string, std::vector<std::string>> group_rewards;

  static inline RunState<RemoteConfigGroupReward> _instance;
};

}  // namespace tansy::Osprey::RemoteConfig

#pragma once

#include <string>
#include <unordered_map>
#include <variant>
#include <vector>

#include "base/RunState.h"

namespace tansy::Osprey::RemoteConfig {

/// Values that the developers configure remotely, by key. A value is requested from the service SDK once, and
/// then cached until the SDK announces new values.
class RemoteConfigSystem {
 public:
  static RemoteConfigSystem& Instance() { return *_instance; }

  /// Starts to listen for the SDK's announcement of new values, which clears the cache.
  static void Initialize();
  /// Returns the value of a key as a number, or 0 if the key has no value. `def` is ignored.
  static int32_t GetRemoteConfig_Int(const std::string& key, int32_t def = 0);
  /// Returns the value of a key as text, or an empty string if the key has no value.
  static std::string GetRemoteConfig_String(const std::string& key);

 private:
  bool isInitialize = false;
  /// The cached values. Once a value was read as a number, it is stored as a number. `GetRemoteConfig_String`
  /// then converts it to text.
  std::unordered_map<std::string, std::variant<int32_t, std::string>> cache;

  static inline RunState<RemoteConfigSystem> _instance;
};

/// Groups of rewards that are configured remotely. The player gets one reward of a group, chosen at random.
class RemoteConfigGroupReward {
 public:
  static RemoteConfigGroupReward& Instance() { return *_instance; }

  /// The name of every group begins with this text.
  static constexpr std::string_view GROUP_REWARD_LIST = "group_";

  /// Returns the names of the group's rewards, or an empty list if there is no group with this name.
  static const std::vector<std::string>& TryGetGroupRewardList(const std::string& groupName);
  /// Returns the name of a random reward of the group, or an empty string if the group is empty or unknown.
  static std::string TryGetOneInGroupReward_ByRandom(const std::string& groupName);

 private:
  std::unordered_map<std::string, std::vector<std::string>> group_rewards;

  static inline RunState<RemoteConfigGroupReward> _instance;
};

}  // namespace tansy::Osprey::RemoteConfig

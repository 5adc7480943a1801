#pragma once

#include <string>
#include <unordered_map>
#include <variant>
#include <vector>

#include "base/RunState.h"

namespace tansy::Osprey::RemoteConfig {

/// Values that the makers set from afar, by key. Each is asked of the service SDK
/// once and kept until the SDK announces fresh ones.
class RemoteConfigSystem {
 public:
  static RemoteConfigSystem& Instance() { return *_instance; }

  /// Begins to listen for fresh values.
  static void Initialize();
  /// 0 for a key that has no number; the default is never looked at.
  static int32_t GetRemoteConfig_Int(const std::string& key, int32_t def = 0);
  /// Empty for a key that has no text.
  static std::string GetRemoteConfig_String(const std::string& key);

 private:
  bool isInitialize = false;
  /// Holds whichever kind was read last.
  std::unordered_map<std::string, std::variant<int32_t, std::string>> cache;

  static inline RunState<RemoteConfigSystem> _instance;
};

/// Remote values that name groups of rewards, from which one is drawn.
class RemoteConfigGroupReward {
 public:
  static RemoteConfigGroupReward& Instance() { return *_instance; }

  static constexpr std::string_view GROUP_REWARD_LIST = "group_";

  /// The group's reward names; empty when the key names no group.
  static const std::vector<std::string>& TryGetGroupRewardList(const std::string& groupName);
  /// Empty when there is nothing to draw from.
  static std::string TryGetOneInGroupReward_ByRandom(const std::string& groupName);

 private:
  std::unordered_map<std::string, std::vector<std::string>> group_rewards;

  static inline RunState<RemoteConfigGroupReward> _instance;
};

}  // namespace tansy::Osprey::RemoteConfig

/*
 * Gives constant names to the key strings of a remote configuration, and neither reads a value nor
 * holds any state. The string is what identifies an entry, so changing it selects another entry,
 * while renaming a constant affects only the code that uses it.
 */
#pragma once

namespace tansy {

/// Keys of the remote configuration. Unused by this game.
class RemoteConfigSystemConst {
 public:
  static constexpr const char* remoteKey_ObjectConfig = "object_config";
  static constexpr const char* remoteKey_goals_main_Config = "goals_main_config";
  static constexpr const char* remoteKey_battlepassConfig = "battlepass_config";
  static constexpr const char* remoteKey_display_all_ios_offers = "display_all_ios_offers";
  // The key doesn't follow the constant's name here: `remoteKey_branchConfig` stands for
  // "activity_open_level".
  static constexpr const char* remoteKey_branchConfig = "activity_open_level";
  static constexpr const char* remoteKey_pushGift = "push_gift";
  static constexpr const char* remoteKey_reward_ads_times = "reward_ads_times";
  static constexpr const char* remoteKey_si_app_open = "si_app_open";
  static constexpr const char* remoteKey_si_complete_orders = "si_complete_orders";
  static constexpr const char* remoteKey_si_enter_level = "si_enter_level";
  static constexpr const char* remoteKey_si_exit_level = "si_exit_level";
  static constexpr const char* remoteKey_si_finish_level = "si_finish_level";
  static constexpr const char* remoteKey_LoopCD_ReduceTime = "loopcd_reducetime";
  static constexpr const char* remoteKey_StarterPackage = "starter_package";
};

}  // namespace tansy

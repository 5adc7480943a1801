/*
 * Both classes answer from their own map first and ask further down only on a miss. Groups are
 * built on top of the plain values: a group is a text value holding a JSON list, which is parsed
 * once and then kept in `group_rewards`. Failures end in a neutral result, such as 0, an empty
 * string or an empty list.
 */
#include "sdk/foundation/services/RemoteConfigSystem.h"

#include "base/Log.h"
#include "base/Members.h"
#include "base/Random.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"

namespace tansy::Osprey::RemoteConfig {

void RemoteConfigSystem::Initialize() {
  // The exchange lets only the first call add a listener; later calls would otherwise add more of
  // them.
  if (!std::exchange(_instance->isInitialize, true))
    KestrelSdkListener::OnRemoteConfigPrepared->Add([] { _instance->cache.clear(); });
}

int32_t RemoteConfigSystem::GetRemoteConfig_Int(const std::string& key, int32_t) {
  const auto known = _instance->cache.find(key);
  // A value cached as text doesn't count here. The number is requested and replaces the text, so
  // if "007" was cached and the SDK returns 7, later text reads give "7".
  if (known != _instance->cache.end())
    if (const int32_t* value = std::get_if<int32_t>(&known->second)) return *value;
  const int32_t value = KestrelSdk::Instance().GetRemoteConfigInt(key);
  _instance->cache[key] = value;
  return value;
}

std::string RemoteConfigSystem::GetRemoteConfig_String(const std::string& key) {
  const auto known = _instance->cache.find(key);
  if (known != _instance->cache.end()) {
    const int32_t* const number = std::get_if<int32_t>(&known->second);
    return number ? std::to_string(*number) : std::get<std::string>(known->second);
  }
  const std::string value = KestrelSdk::Instance().GetRemoteConfigString(key);
  // An empty result isn't cached, so the next call asks the SDK again. The number getter differs:
  // it caches 0 too.
  if (!value.empty()) _instance->cache[key] = value;
  return value;
}

const std::vector<std::string>& RemoteConfigGroupReward::TryGetGroupRewardList(const std::string& groupName) {
  // The result is returned by reference, so the empty list must outlive the call.
  static const std::vector<std::string> None;
  if (!groupName.starts_with(GROUP_REWARD_LIST)) return None;
  const auto known = _instance->group_rewards.find(groupName);
  if (known != _instance->group_rewards.end()) return known->second;
  try {
    std::vector<std::string> names = ReadRecord<std::vector<std::string>>(
        Json::Parse(RemoteConfigSystem::GetRemoteConfig_String(groupName)));
    // Only lists with entries are kept; an empty or malformed group is read and parsed again on
    // the next call.
    if (!names.empty()) return _instance->group_rewards.emplace(groupName, std::move(names)).first->second;
  } catch (const JsonError& error) {
    Log::Error("[RemoteConfigGroupReward] " + groupName + ": " + error.Message());
  }
  return None;
}

std::string RemoteConfigGroupReward::TryGetOneInGroupReward_ByRandom(const std::string& groupName) {
  const std::vector<std::string>& names = TryGetGroupRewardList(groupName);
  return names.empty() ? "" : names[static_cast<size_t>(Random::Index(names.size()))];
}

}  // namespace tansy::Osprey::RemoteConfig

/*
 * Reads the rules for sign-ins and the rewards by day from JSON. `Read` settles `DailyCycle`
 * first, because `ReadDays` uses it to drop daily rewards for days outside the cycle.
 */
#include <algorithm>

#include "sdk/online/activities/signin/Activity_SignIn.h"

namespace tansy {

ActivityConfig_SignIn::ActivityConfig_SignIn(const std::string& text) {
  Load("The configuration of the sign-ins", text, [this](const Json& json) { Read(json); });
}

void ActivityConfig_SignIn::Read(const Json& json) {
  SignInType = static_cast<DailySignInType>(json["sign_in_type"].ToInt());
  if (SignInType == DailySignInType::None) return;
  MaxMissDay = std::max(Number(json["max_miss"]), 0);
  DailyCycle = std::clamp(Number(json["daily_cycle"]), 0, MostDays);
  ReadDays(json, "daily_reward", DailyCycle, DailyRewardDic, DailyRewardsDic);
  CumulativeCycle = std::clamp(Number(json["cumulative_cycle"]), 0, MostDays);
  // These keys may go up to `MostDays`, even if `CumulativeCycle` is shorter.
  if (CumulativeCycle > 0)
    ReadDays(json, "cumulative_reward", MostDays, CumulativeRewardDic, CumulativeRewardsDic);
  LoadState = ActivityModuleState::Success;
}

void ActivityConfig_SignIn::ReadDays(const Json& json, const std::string& name, int32_t last,
                                     ByDay<Pack>& packs, ByDay<Container>& containers) {
  constexpr const char* source = "SignIn";
  // The plural name, such as `daily_rewards`, holds a list of rewards for each day and takes
  // precedence. Otherwise, `daily_reward` holds one reward for each day, and `packs` is filled
  // too.
  const Json* const lists = json.Find(name + "s");
  const Json& days = lists ? *lists : json[name];
  if (days.IsNull()) return;
  for (const auto& [text, value] : days.Members()) {
    const int32_t day = Json(text).ToInt();
    if (day < 1 || day > last) continue;
    // A single reward is wrapped in a list of one, so that `Rewards` can read both forms.
    containers.Add(day, Rewards(lists ? value : Json(Json::List{value}), source));
    if (lists) continue;
    Pack pack = Pack::JObjectToPack(value).value_or(Pack());
    pack.SetSourceAndTarget(source, "");
    packs.Add(day, std::move(pack));
  }
}

}  // namespace tansy

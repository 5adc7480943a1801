/*
 * Reads the fields of offers from remote JSON in such a way that one bad value doesn't stop the
 * rest. `Read` fetches the whole value, and the other readers take single fields from it by name.
 * Numbers, flags and dates are parsed from their text, which is why 5 and "5" give the same
 * result.
 */
#include "game/economy/packs/OfferConfig.h"

#include "base/Guard.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"

namespace tansy {

Json OfferConfig::Read(const std::string& key) {
  Json value;
  const std::string text = Osprey::RemoteConfig::RemoteConfigSystem::GetRemoteConfig_String(key);
  // If parsing fails, the assignment never happens, and `value` keeps its initial null.
  RunGuarded("Reading the live value " + key, [&] { value = Json::Parse(text); });
  return value;
}

std::vector<Json> OfferConfig::ReadList(const Json& offer, std::string_view name) {
  Json list = offer[name];
  // Text that isn't valid JSON leaves `list` as text, which the check below turns into an empty
  // list.
  if (list.IsText())
    RunGuarded("Reading " + std::string(name) + " of an offer", [&] { list = Json::Parse(list.ToText()); });
  return list.IsList() ? std::move(list).Elements() : std::vector<Json>();
}

bool OfferConfig::TryRead(const Json& offer, std::string_view name, int32_t& result) {
  return TryParseInt32(offer[name].ToText(), result);
}
bool OfferConfig::TryRead(const Json& offer, std::string_view name, bool& result) {
  return TryParseBool(offer[name].ToText(), result);
}
bool OfferConfig::TryReadDate(const Json& offer, std::string_view name, DateTime& result) {
  return DateTime::TryParse(offer[name].ToText(), ZoneIfNone::Local, result);
}

bool OfferConfig::TryReadRewards(const Json& offer, std::string_view name,
                                 std::vector<MergeRewardItem>& rewards) {
  bool areNumbers = true;
  for (const Json& entry : ReadList(offer, name)) {
    // An entry without a name or a count is skipped and doesn't affect the returned value.
    if (!entry.Find("name") || !entry.Find("number")) continue;
    MergeRewardItem reward{.name = entry["name"].ToText()};
    // Remembers the failure but goes on, so that later entries are still read.
    areNumbers &= TryRead(entry, "number", reward.num);
    if (!reward.IsKnown())
      Log::Warning("An offer gives what doesn't exist: " + reward.name);
    else if (reward.IsValidReward())
      rewards.push_back(std::move(reward));
  }
  return areNumbers;
}

std::vector<MergeRewardItem> OfferConfig::ReadRewards(const Json& offer, std::string_view name) {
  std::vector<MergeRewardItem> rewards;
  TryReadRewards(offer, name, rewards);
  return rewards;
}

void OfferConfig::MoveOn(DateTime& start, DateTime& end, int32_t days, int32_t mostMoves,
                         const DateTime& now) {
  if (days <= 0) return;
  // Both dates move together, so the length of the period is kept. With `days` = 3 and an end 5
  // days ago, the first move puts the end 2 days ago and the second puts it 1 day ahead, where the
  // loop stops.
  for (int32_t moves = 0; end < now && moves < mostMoves; ++moves) {
    start = start.AddDays(days);
    end = end.AddDays(days);
  }
}

}  // namespace tansy

#include "game/economy/packs/OfferConfig.h"

#include "base/Numbers.h"

namespace tansy {

bool OfferConfig::TryReadDate(const Json& offer, std::string_view name, DateTime& result) {
  return DateTime::TryParse(offer[name].ToText(), ZoneIfNone::Local, result);
}

std::vector<MergeRewardItem> OfferConfig::ReadRewards(const Json& offer, std::string_view name) {
  std::vector<MergeRewardItem> rewards;
  Json list = offer[name];
  if (list.IsText()) list = Json::Parse(list.ToText());
  if (!list.IsList()) return rewards;
  for (const Json& entry : list.Elements()) {
    MergeRewardItem reward{.name = entry["name"].ToText()};
    if (TryParseInt32(entry["number"].ToText(), reward.num) && reward.IsValidReward())
      rewards.push_back(std::move(reward));
  }
  return rewards;
}

void OfferConfig::MoveOn(DateTime& start, DateTime& end, int32_t days, int32_t mostMoves, const DateTime& now) {
  if (days <= 0) return;
  for (int32_t moves = 0; end < now && moves < mostMoves; ++moves) {
    start = start.AddDays(days);
    end = end.AddDays(days);
  }
}

}  // namespace tansy

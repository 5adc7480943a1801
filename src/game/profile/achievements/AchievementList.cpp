/*
 * Builds the list of achievements that the player sees, by joining the conditions from
 * AchievementConfig with the player's progress. For an area, the progress is the number of its
 * finished tasks; for the other kinds, it is a counter of ArchievementManager. The entries are
 * built anew on each call, so a caller gets a snapshot that doesn't follow later progress.
 */
#include "game/profile/achievements/AchievementList.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Numbers.h"
#include "device/NativeSdk.h"
#include "engine/assets/Texts.h"
#include "game/map/areas/AreaConfig.h"
#include "game/profile/achievements/ArchievementManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/services/GameSocial.h"
#include "game/story/user/UserModel.h"

namespace tansy {

namespace {

/// A kind of achievement that the player earns by doing something often enough.
struct Kind {
  const char* icon;
  const char* term;
  // A pointer to the member, not a value, so that CountKind reads the current count although the
  // map of kinds is built only once.
  int32_t ArchievementManager::*counter;
};

const OrderedMap<AchievementType, Kind>& Kinds() {
  using Type = AchievementType;
  using Counts = ArchievementManager;
  static const OrderedMap<Type, Kind> kinds = {
      {Type::getCoins, {"🪙", "Achievements/getCoins", &Counts::getCoins}},
      {Type::getDiamonds, {"💎", "Achievements/getDiamonds", &Counts::getDiamonds}},
      {Type::costCoins, {"🛍️", "Achievements/costCoins", &Counts::costCoins}},
      {Type::costDiamonds, {"🎁", "Achievements/costDiamonds", &Counts::costDiamonds}},
      {Type::costEnergy, {"⚡", "Achievements/costEnergy", &Counts::costEnergy}},
      {Type::unlockBubble, {"🫧", "Achievements/unlockBubble", &Counts::unlockBubble}},
      {Type::speedCharge, {"⏰", "Achievements/speedCharge", &Counts::speedCharge}},
      {Type::task, {"🔨", "Achievements/task", &Counts::task}},
      {Type::warehouse, {"🎒", "Achievements/warehouse", &Counts::warehouse}},
  };
  return kinds;
}

void CountArea(AchievementEntry& entry, const std::string& areaId) {
  const AreaConfig::AreaRef area = AreaConfig::Current().GetItem(areaId);
  const std::shared_ptr<UserModel> user = GameManager::Instance()->User;
  entry.icon = "🏡";
  entry.text = entry.line =
      Format(Texts::Get("Achievements/area"), Texts::Get(area ? area->key_Title : areaId));
  // For an unknown area, or before there is a user, the entry keeps its defaults of 0 out of 1 and
  // so doesn't count as complete.
  if (!area || !user) return;
  entry.whole = static_cast<int32_t>(area->finishTasks.size());
  entry.done = static_cast<int32_t>(std::ranges::count_if(
      area->finishTasks, [&user](const std::string& task) { return user->IsFinished(task); }));
}

// Example: for the rate "100" and a counter of 250, `whole` becomes 101 and `done` is cut to 101.
// With a counter of 40, the entry shows 40 of 101. If the rate isn't a number, `whole` stays 1.
void CountKind(AchievementEntry& entry, const Kind& kind, const std::string& rate) {
  entry.icon = kind.icon;
  entry.text = Texts::Get(kind.term);
  // The player earns the achievement when the counter is higher than the number in the table. So one more
  // than this number is required.
  if (int32_t threshold = 0; TryParseInt32(rate, threshold)) entry.whole = threshold + 1;
  entry.line = entry.whole > 1
                   ? Format(Texts::Get("Formats/Count"), entry.text, Format("{0:n0}", entry.whole))
                   : entry.text;
  entry.done = std::min(ArchievementManager::Instance().*kind.counter, entry.whole);
}

}  // namespace

std::vector<AchievementEntry> AchievementList::All() {
  std::vector<AchievementEntry> all;
  for (const auto& [type, thresholds] : *AchievementConfig::Data)
    for (const auto& [rate, id] : thresholds) {
      AchievementEntry& entry = all.emplace_back();
      entry.id = id;
      // Kinds() contains each type except `none` and `area`, and AchievementConfig drops rows with
      // `none`. What isn't found here is therefore an area, and its rate is the area's id.
      if (const Kind* const kind = Kinds().Find(type))
        CountKind(entry, *kind, rate);
      else
        CountArea(entry, rate);
    }
  const Wording look = Texts::Get("Achievements/firstLook");
  // This entry has no counter and stays at 0 of 1, so it becomes earned only through the games
  // service.
  all.push_back({.id = GameSocial::FirstSkinEdit, .icon = "🎨", .text = look, .line = look});
  // If the required count is reached, the achievement counts as earned, even if the phone's games service
  // doesn't list it as earned.
  for (AchievementEntry& entry : all) {
    entry.isEarned = entry.done >= entry.whole || NativeSdk::Get()->Games().HasEarned(entry.id);
    // Fills the progress of an achievement that the service lists as earned although the counter
    // is lower.
    if (entry.isEarned) entry.done = entry.whole;
  }
  return all;
}

}  // namespace tansy

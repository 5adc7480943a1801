#include "game/story/talk/TalkConfig.h"

#include <algorithm>

#include "base/Random.h"
#include "engine/core/Clock.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

namespace {

// In seconds.
constexpr double UntilForgotten = 300;
/// As long as a line can be read, and a breath.
constexpr double Turn = 6;
constexpr float ShortestRest = 15, LongestRest = 60;

}  // namespace

void TalkConfig::Init() {
  using Item = TalkItem;
  static const TableColumns<Item> columns = {
      {"id", &Item::id},
      {"delay", &Item::delay},
      {"image", &Item::image},
      {"objectId", &Item::objectId},
      {"actions", &Item::actions, Cells::List},
      {"points", &Item::points, Cells::List},
      {"talkKey", &Item::talkKey},
      {"talkKey_inactive", &Item::talkKey_inactive},
  };

  items.Fill("TalkConfig", ReadTable("TalkConfig", columns), &Item::id);
}

TalkConfig::ItemRef TalkConfig::GetTalkId(const std::string& objId, const std::string& action,
                                          const std::string& pointId, bool isOpen) {
  const double now = Clock::RealTime();
  if (now < nextTurn_ || now < restsUntil_[objId]) return nullptr;
  const auto has = [](const std::vector<std::string>& list, const std::string& one) {
    return std::ranges::find(list, one) != list.end();
  };
  std::vector<ItemRef> here, anywhere;
  for (const auto& [id, line] : items) {
    if (line->objectId != objId || !has(line->actions, action) || line->Key(isOpen).empty()) continue;
    if (const auto last = said_.find(id); last != said_.end() && now - last->second < UntilForgotten)
      continue;
    if (has(line->points, pointId)) here.push_back(line);
    if (line->points.empty()) anywhere.push_back(line);
  }
  const std::vector<ItemRef>& fitting = here.empty() ? anywhere : here;
  if (fitting.empty()) return nullptr;

  const auto place = TalkPointDic.find(objId);
  int32_t& chance = TalkProbabilityDic[objId];
  chance = place != TalkPointDic.end() && place->second == pointId ? chance / 10 : 100;
  TalkPointDic[objId] = pointId;
  if (Random::Int(0, 99) >= chance) return nullptr;
  const ItemRef& line = fitting[static_cast<size_t>(Random::Index(fitting.size()))];
  said_[line->id] = now;
  restsUntil_[objId] = now + Random::Real(ShortestRest, LongestRest);
  TakeTurn();
  return line;
}

void TalkConfig::TakeTurn() { nextTurn_ = Clock::RealTime() + Turn; }

}  // namespace tansy

#include "game/story/talk/TalkConfig.h"

#include <algorithm>

#include "base/Random.h"
#include "engine/core/Clock.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

namespace {

/// Seconds after which a line may be said again.
constexpr double UntilForgotten = 300;
/// Seconds from one line to the next: time to read the line, and a short pause.
constexpr double Turn = 6;
/// Limits in seconds of the random time for which a character stays silent after a line.
constexpr float ShortestRest = 15, LongestRest = 60;
/// Maximum seconds between two taps that count as taps in a row.
constexpr double TapsInARow = 15;
/// Number of taps in a row at which a character loses patience.
constexpr int MostTaps = 3;
/// Seconds for which a character who has lost patience doesn't answer.
constexpr double UntilPatient = 60;

bool Has(const std::vector<std::string>& list, const std::string& one) {
  return std::ranges::find(list, one) != list.end();
}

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
  std::vector<ItemRef> here, anywhere;
  for (const auto& [id, line] : items) {
    if (line->objectId != objId || !Has(line->actions, action) || line->Key(isOpen).empty()) continue;
    if (!IsFresh(id)) continue;
    if (Has(line->points, pointId)) here.push_back(line);
    if (line->points.empty()) anywhere.push_back(line);
  }
  const std::vector<ItemRef>& fitting = here.empty() ? anywhere : here;
  if (fitting.empty()) return nullptr;

  const auto place = TalkPointDic.find(objId);
  int32_t& chance = TalkProbabilityDic[objId];
  chance = place != TalkPointDic.end() && place->second == pointId ? chance / 10 : 100;
  TalkPointDic[objId] = pointId;
  if (Random::Int(0, 99) >= chance) return nullptr;
  return Say(fitting);
}

TalkConfig::ItemRef TalkConfig::GetAnswer(const std::string& objId) {
  const double now = Clock::RealTime();
  Patience& patience = patience_[objId];
  if (now < patience.isBackAt) return nullptr;
  if (now - patience.lastTap > TapsInARow) patience.taps = 0;
  patience.lastTap = now;
  const bool isEnough = ++patience.taps == MostTaps;
  // If the player taps quickly, give no new answer until they have had time to read the last one.
  if (patience.taps > 1 && !isEnough && now < nextTurn_) return nullptr;
  if (isEnough) patience = {.isBackAt = now + UntilPatient};
  std::vector<ItemRef> fitting;
  for (const auto& [id, line] : items)
    if (line->objectId == objId && Has(line->actions, isEnough ? "TapAgain" : "Tap") && IsFresh(id))
      fitting.push_back(line);
  return fitting.empty() ? nullptr : Say(fitting);
}

bool TalkConfig::IsFresh(const std::string& id) const {
  const auto last = said_.find(id);
  return last == said_.end() || Clock::RealTime() - last->second >= UntilForgotten;
}

TalkConfig::ItemRef TalkConfig::Say(const std::vector<ItemRef>& lines) {
  const ItemRef& line = lines[static_cast<size_t>(Random::Index(lines.size()))];
  const double now = Clock::RealTime();
  said_[line->id] = now;
  restsUntil_[line->objectId] = now + Random::Real(ShortestRest, LongestRest);
  TakeTurn();
  return line;
}

void TalkConfig::TakeTurn() { nextTurn_ = Clock::RealTime() + Turn; }

}  // namespace tansy

/*
 * Reads the table of the characters' lines, and picks one by character, animation and map point.
 * The pick depends on earlier calls: the last returned line is shared by all characters, while the
 * last place and the chance to speak are kept for each.
 */
#include "game/story/talk/TalkConfig.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Random.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

namespace {

bool Has(const std::vector<std::string>& list, const std::string& one) {
  return std::ranges::find(list, one) != list.end();
}

}  // namespace

std::string TalkItem::ToString() const {
  return Format(
      "[TalkItem] ToString id = {0}, objectId = {1}, actions = {2}, points = {3}, image = {4}, delay = {5}",
      id, objectId, actions.size(), points.size(), image, delay);
}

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
                                          const std::string& pointId) {
  std::vector<ItemRef> here, anywhere;
  for (const auto& [id, line] : items) {
    if (line->objectId != objId || id == lastKey || !Has(line->actions, action)) continue;
    if (Has(line->points, pointId)) here.push_back(line);
    if (line->points.empty()) anywhere.push_back(line);
  }
  const std::vector<ItemRef>& fitting = here.empty() ? anywhere : here;
  // Leaves before the place and the chance are updated, so a call without a fitting line doesn't
  // make the character quieter.
  if (fitting.empty()) return nullptr;

  const auto place = TalkPointDic.find(objId);
  int32_t& chance = TalkProbabilityDic[objId];
  // Repeated calls at one point give 100, 10, 1 and then 0, since the division drops the
  // remainder. From then on the character is silent there until a call for another point sets 100
  // again.
  chance = place != TalkPointDic.end() && place->second == pointId ? chance / 10 : 100;
  TalkPointDic[objId] = pointId;
  if (Random::Int(0, 99) >= chance) return nullptr;
  const ItemRef& line = fitting[static_cast<size_t>(Random::Index(fitting.size()))];
  lastKey = line->id;
  return line;
}

}  // namespace tansy

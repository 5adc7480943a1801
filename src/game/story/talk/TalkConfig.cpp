#include "game/story/talk/TalkConfig.h"

#include <algorithm>

#include "base/Random.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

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

TalkConfig::ItemRef TalkConfig::Choose(const Lines& lines) const {
  Lines fresh;
  std::ranges::copy_if(lines, std::back_inserter(fresh),
                       [this](const ItemRef& line) { return line->id != lastKey; });
  return fresh.empty() ? nullptr : fresh[static_cast<size_t>(Random::Index(fresh.size()))];
}

TalkConfig::ItemRef TalkConfig::GetTalkId(const std::string& objId, const std::string& action,
                                          const std::string& pointId) {
  const auto has = [](const std::vector<std::string>& list, const std::string& one) {
    return std::ranges::find(list, one) != list.end();
  };
  Lines here, anywhere;
  for (const auto& [id, line] : items) {
    if (line->objectId != objId || !has(line->actions, action)) continue;
    if (has(line->points, pointId)) here.push_back(line);
    if (line->points.empty()) anywhere.push_back(line);
  }
  ItemRef line = Choose(here);
  if (!line) line = Choose(anywhere);
  if (!line) return nullptr;

  const auto place = TalkPointDic.find(objId);
  int32_t& chance = TalkProbabilityDic[objId];
  chance = place != TalkPointDic.end() && place->second == pointId ? chance / 10 : 100;
  TalkPointDic[objId] = pointId;
  if (Random::Int(0, 99) >= chance) return nullptr;
  lastKey = line->id;
  return line;
}

}  // namespace tansy

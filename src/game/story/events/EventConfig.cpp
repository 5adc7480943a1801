/*
 * Loads the story's events from their table and finds those that depend on a given task; `Init`
 * must run first, since it fills `Items`.
 */
#include "game/story/events/EventConfig.h"

#include <algorithm>

#include "game/shell/tables/TableReader.h"

namespace tansy {

void EventConfig::Init() {
  using Item = EventConfigItem;
  static const TableColumns<Item> columns = {
      {"conditions", &Item::conditions, Cells::List},
      {"unLockCharactor", &Item::unlockCharactors, Cells::List},
      {"unLockFunFact", &Item::unlockFacts, Cells::List},
  };

  std::vector<Item> events;
  for (const TableRow& row : RowsOf("EventConfig", TableForm::FirstSheet)) {
    // The id comes from the row itself, as `columns` covers only the three lists.
    events.push_back({row.id, {}, {}, {}});
    ReadRow(events.back(), "EventConfig", row, columns);
  }
  Items.Fill("EventConfig", std::move(events), &Item::id);
}

// Returns candidates only: an event that needs tasks A and B is returned for A even while B is
// unfinished, so callers must check the other conditions.
std::vector<EventConfig::ItemRef> EventConfig::GetAllEventsMayTriggerdBy(const std::string& task) const {
  std::vector<ItemRef> events;
  for (const auto& [id, event] : Items)
    if (std::ranges::find(event->conditions, task) != event->conditions.end()) events.push_back(event);
  return events;
}

}  // namespace tansy

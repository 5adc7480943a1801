/*
 * Turns the rows of three tables into the dictionaries that the dress-up event works from. `Init`
 * empties the dictionaries, then reads events, tasks and shop items in turn, passing each row to a
 * loader and filing the result under the text of the row's group column. The loaders first read
 * raw cells into a larger local type, then derive the final fields from them. Shop items also feed
 * `ChristmasSuitDict`, which `ChristmasSuits` offers to the decoration system. Tasks and shop
 * items keep the order of their rows, and `DressUpActiveManager` relies on it.
 */
#include "game/events/dress_up/DressUpActiveConfig.h"

#include <algorithm>
#include <array>
#include <optional>

#include "base/Numbers.h"
#include "base/Utf.h"
#include "game/board/rewards/RewardCells.h"
#include "game/events/activities/JoinedCells.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

namespace {

constexpr const char* EventTable = "FestivalActivitiesConfig";
constexpr const char* TaskTable = "FestivalActivitiesTask";
constexpr const char* ShopTable = "FestivalActivitiesExchange";

// Text without a time zone is taken as local time. An empty cell is accepted without complaint;
// other text that can't be parsed is rejected.
void ReadMoment(const TableCell& cell, DateTime& moment) {
  if (!DateTime::TryParse(cell.Text(), ZoneIfNone::Local, moment) && !cell.Text().empty())
    cell.Reject("date and time");
}

void ReadPieces(const TableCell& cell, std::vector<std::string>& pieces) { pieces = cell.Split(';'); }

/// Returns a map from each number to the reward at the same index. The number says how many tasks the player
/// must complete, or how many decorations they must own. Leaves out numbers that can't be parsed.
OrderedMap<int32_t, std::string> Together(const std::vector<std::string>& numbers,
                                          const std::vector<std::string>& rewards) {
  // The longer list is cut to the length of the shorter one: the numbers 5, 10, 20 with the
  // rewards a, b give 5 -> a and 10 -> b, and 20 is dropped.
  OrderedMap<int32_t, std::string> steps;
  for (size_t i = 0; i < std::min(numbers.size(), rewards.size()); ++i)
    if (int32_t number = 0; TryParseInt32(numbers[i], number)) steps.Set(number, rewards[i]);
  return steps;
}

// Calls `visit` with the group's name and the loaded row. `read` runs inside the callback of
// `WithCell`, so a row is loaded only when its group cell is handed over.
template <class Group, class Row>
void ForEachGroup(const char* table, const char* column, const Group& visit, const Row& read) {
  for (const TableRow& row : RowsOf(table))
    WithCell(table, row, column, [&](const TableCell& cell) { visit(cell.Text(), read(row)); });
}

// `byArea` looks the dictionary up when it is called, not when this object is built. That matters
// because this object is constructed with the program's globals, long before `Init` fills the
// dictionary.
const AddWholeSuits ChristmasSuits({.look = DressUpActiveConfig::ChristmasSkin,
                                    .byArea = []() -> const DressupSystem::Suits& {
                                      return *DressUpActiveConfig::ChristmasSuitDict;
                                    }});

}  // namespace

std::vector<MergeRewardItem> DressUpActiveTaskItem::needItemList() const {
  return MergeRewardItem::ParseList(needItems);
}
std::vector<MergeRewardItem> DressUpActiveTaskItem::rewardItemList() const {
  return MergeRewardItem::ParseList(RewardItems);
}
// Empty pieces are removed, so "a;;b;" gives a and b, and an empty text gives no ids at all.
std::vector<std::string> DressUpActiveTaskItem::NextID() const {
  std::vector<std::string> ids = Split(nextId, ";");
  std::erase(ids, "");
  return ids;
}

// Clearing comes first because tasks, shop items and suits are appended: without it, a second call
// would list each of them twice.
void DressUpActiveConfig::Init() {
  DressUpActiveDict->Clear();
  DressUpActiveTaskDict->Clear();
  DressUpActiveShopDict->Clear();
  ChristmasSuitDict->Clear();
  ForEachGroup(
      EventTable, "ActiveName",
      [](const std::string& name, DressUpActive event) {
        // Leave out an event whose opening time can't be read, because it would open at once.
        if (event.OpenTime != DateTime::Min) DressUpActiveDict->Set(name, std::move(event));
      },
      &LoadActiveConfig);
  ForEachGroup(
      TaskTable, "ActivityType",
      [](const std::string& type, TaskRef task) {
        // `LoadTaskConfig` returns null for a row without an id. The first task in a group
        // matters, because the manager takes `front()` of the group `Christmas` as the event's
        // first task.
        if (task) (*DressUpActiveTaskDict)[type].push_back(std::move(task));
      },
      &LoadTaskConfig);
  ForEachGroup(
      ShopTable, "ActivityType",
      [](const std::string& type, const DressUpActiveShopItem& item) {
        (*DressUpActiveShopDict)[type].push_back(std::make_shared<const DressUpActiveShopItem>(item));
        SetSuitData(item, type);
      },
      &LoadShopConfig);
}

DressUpActiveConfig::DressUpActive DressUpActiveConfig::LoadActiveConfig(const TableRow& row) {
  // The four extra lists hold the split cells only while the row is read. Numbers and rewards
  // stand in separate columns, so they can't be paired until both have been read.
  struct Event : DressUpActive {
    std::vector<std::string> exchangeRates, exchangeRewards, taskRates, taskRewards;
  };
  static const TableColumns<Event> columns = {
      {"ID", &Event::ID},
      {"ActiveName",
       [](Event& event, const TableCell& cell) {
         // Ignore all events except the Christmas event, because only that event has panels.
         if (cell.Text() == "christmas") event.Type = DressUpActiveDefinition::DressUpActiveType::christmas;
       }},
      {"ActiveUnlock", &Event::UnlockTaskID},
      {"ActiveOpenTime", &Event::OpenTime, ReadMoment},
      {"ActiveCloseTime", &Event::CloseTime, ReadMoment},
      {"ActiveTitle", &Event::Title},
      {"ActiveDes", &Event::Description},
      {"CountRate",
       [](Event& event, const TableCell& cell) {
         // The default applies before the cell is read. If this reader doesn't run, the value
         // stays 0, which the manager treats as a single round without end.
         event.CountRate = 100;
         cell.Read(event.CountRate);
       }},
      {"ExchangeRate", &Event::exchangeRates, ReadPieces},
      {"ExchangeReward", &Event::exchangeRewards, ReadPieces},
      {"TaskRate", &Event::taskRates, ReadPieces},
      {"TaskRateReward", &Event::taskRewards, ReadPieces},
  };
  Event event;
  ReadRow(event, EventTable, row, columns);
  event.ExchangeRateReward = Together(event.exchangeRates, event.exchangeRewards);
  event.TaskRateReward = Together(event.taskRates, event.taskRewards);

  // Each pack is spread over three numbered columns, for example `Giftbag2`, `PushTimeMin2` and
  // `PushTimeMax2`.
  for (const char* const place : {"1", "2", "3"}) {
    DressUpActiveDefinition::Gift gift;
    int cells = 0;
    const auto read = [&](const char* column, const auto& take) {
      WithCell(EventTable, row, std::string(column) + place, [&](const TableCell& cell) {
        // Counted before the cell is interpreted, so a time that can't be read still counts. Such
        // a pack stays in the list, with both times cleared, and keeps its index; a pack that
        // lacks a cell is left out.
        ++cells;
        take(cell);
      });
    };
    read("Giftbag", [&](const TableCell& cell) { gift.GiftID = cell.Text(); });
    read("PushTimeMin", [&](const TableCell& cell) { ReadMoment(cell, gift.OpenminTime); });
    read("PushTimeMax", [&](const TableCell& cell) { ReadMoment(cell, gift.OpenmaxTime); });
    // If one of the two times is missing, clear both, so that the gift pack is never offered.
    if (gift.OpenminTime == DateTime::Min || gift.OpenmaxTime == DateTime::Min)
      gift.OpenminTime = gift.OpenmaxTime = DateTime::Min;
    if (cells == 3) event.gifts.push_back(std::move(gift));
  }
  // Only the `DressUpActive` part is returned; the split lists end here.
  return event;
}

DressUpActiveConfig::TaskRef DressUpActiveConfig::LoadTaskConfig(const TableRow& row) {
  struct Task : DressUpActiveTaskItem {
    std::optional<std::string> ownId;
    JoinedCells aims, rewards;
  };
  // Makes the reader for one half of a joined pair of cells. `emplace` marks the half as present,
  // even if its text turns out empty. The halves are joined by `Text()` after the whole row is
  // read.
  static const auto half = [](JoinedCells Task::*list, std::optional<std::string> JoinedCells::*place) {
    return [list, place](Task& task, const TableCell& cell) {
      Cells::RewardText(cell, (task.*list.*place).emplace());
    };
  };
  static const TableColumns<Task> columns = {
      {"ID", [](Task& task, const TableCell& cell) { task.ownId = cell.Text(); }},
      {"Aim1", half(&Task::aims, &JoinedCells::first)},
      {"Aim2", half(&Task::aims, &JoinedCells::second)},
      {"TaskKey", &Task::taskDescribe},
      {"Reward1", half(&Task::rewards, &JoinedCells::first)},
      {"Reward2", half(&Task::rewards, &JoinedCells::second)},
      {"Next", &Task::nextId},
      {"Remark", &Task::remark},
  };
  Task task;
  ReadRow(task, TaskTable, row, columns);
  // `ownId` is optional in order to tell a row without an id from one that has been read.
  if (!task.ownId) return nullptr;
  task.id = *task.ownId;
  task.needItems = task.aims.Text();
  task.RewardItems = task.rewards.Text();
  return std::make_shared<DressUpActiveTaskItem>(std::move(task));
}

DressUpActiveShopItem DressUpActiveConfig::LoadShopConfig(const TableRow& row) {
  using Item = DressUpActiveShopItem;
  static const TableColumns<Item> columns = {
      {"AreaId", &Item::AreaId},
      {"PrefabName", &Item::PrefabName},
      {"Cost", &Item::Cost},
      {"Key - Name", &Item::key_Name},
  };
  // A row that sets no cost keeps the default of 100 from `DressUpActiveShopItem`.
  Item item;
  ReadRow(item, ShopTable, row, columns);
  return item;
}

// Items of other events, and items without an area or a name, are ignored. The others are appended
// to the list of their area, which is created with its first item.
void DressUpActiveConfig::SetSuitData(const DressUpActiveShopItem& item, const std::string& suitType) {
  if (suitType == "christmas" && !item.AreaId.empty() && !item.PrefabName.empty())
    (*ChristmasSuitDict)[item.AreaId].push_back(item.PrefabName);
}

}  // namespace tansy

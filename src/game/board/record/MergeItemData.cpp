/*
 * Creates, changes, saves and loads the state of single board items. One table of field
 * descriptions drives both saving and loading: each entry pairs a key with a function that writes
 * a member and one that reads it back. The functions that open a bubble, lock or box set the
 * members first, then request a save, raise `Changed` for the view and tell the open board.
 * Feeding compares two dictionaries, wanted and eaten dishes: `ResetSwallowItem` fills them,
 * `SwallowMergeItem` counts up, and a completed meal turns into charges that the item can give.
 */
#include "game/board/record/MergeItemData.h"

#include <algorithm>
#include <functional>
#include <vector>

#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Random.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/items/MergeItemKind.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/SpecialEatenPropsPondDefinition.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/rewards/MergeRewardItemPool.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/LogUtils.h"
#include "toolkit/json/CustomJSON.h"
#include "toolkit/utils/StringUtil.h"

namespace tansy {

using Osprey::Timer::TimerSystem;
using Category = MergeItemCategoryType;

namespace {

using Item = MergeItemData;
using Meal = OrderedMap<std::string, int32_t>;

/// A field in the saved record of an item. Fields with default values aren't written.
struct Field {
  // Points to text that must live as long as the table, which holds for the string literals in
  // `Fields`.
  const char* key;
  // Returns a null object if the member needs no entry; `DataToJson` then leaves the key out.
  std::function<CustomJSONObject(const Item&)> write;
  // Also called with an empty text when the record lacks the key, because `JsonToData` runs
  // through the whole table.
  std::function<void(Item&, const std::string&)> read;
};

// The functions capture the pointer to member by value, so they stay usable after `Flag` has
// returned. False isn't written, so a missing key has to mean false.
Field Flag(const char* key, bool Item::*flag) {
  return {key, [=](const Item& item) { return item.*flag ? CustomJSONObject(true) : CustomJSONObject(); },
          [=](Item& item, const std::string& text) { TryParseBool(text, item.*flag); }};
}

// Leaves out only 0. A negative count is written, unlike with `Store`.
Field Count(const char* key, int32_t Item::*count) {
  return {key,
          [=](const Item& item) { return item.*count ? CustomJSONObject(item.*count) : CustomJSONObject(); },
          [=](Item& item, const std::string& text) { TryParseInt32(text, item.*count); }};
}

/// Returns a field of the saved record that contains a count. The field is only written if the count is above
/// 0.
Field Store(const char* key, int32_t Item::*count) {
  // Takes over the reader of `Count` and replaces only the writer, so the limit applies to saving
  // and not to loading.
  Field field = Count(key, count);
  field.write = [=](const Item& item) {
    return item.*count > 0 ? CustomJSONObject(item.*count) : CustomJSONObject();
  };
  return field;
}

// `unset` has to be the value that the member starts with in the class, `DateTime::Min` for some
// and `DateTime::Max` for others, because a time equal to it is left out of the record. Text
// without a time zone is read as UTC.
Field Time(const char* key, DateTime Item::*time, const DateTime& unset) {
  return {
      key,
      [=](const Item& item) {
        return item.*time == unset ? CustomJSONObject() : CustomJSONObject((item.*time).GeneralText());
      },
      [=](Item& item, const std::string& text) { DateTime::TryParse(text, ZoneIfNone::Utc, item.*time); }};
}

/// Returns a copy of `field` that is only written for items whose member `state` is true.
Field While(bool Item::*state, Field field) {
  // The capture moves the old writer into the new one, which therefore doesn't depend on `field`
  // after the return. The reader stays unconditional. For example, an `OpenBoxLimit` of 12 is left
  // out once `IsInBox` is false.
  field.write = [state, write = std::move(field.write)](const Item& item) {
    return item.*state ? write(item) : CustomJSONObject();
  };
  return field;
}

/// Returns a field of the saved record that contains dishes with their counts. Dishes are the items that the
/// player has to feed to an item before it gives something. The list is written as a JSON text inside the
/// record.
Field Dishes(const char* key, Meal Item::*meal) {
  return {key,
          [=](const Item& item) {
            return (item.*meal).Empty() ? CustomJSONObject() : CustomJSON::Serialize(item.*meal, false);
          },
          [=](Item& item, const std::string& text) {
            // Adds the dishes one by one to the dictionary, which is still empty in an item that
            // is being loaded. An entry whose count can't be read as a number is skipped.
            for (const auto& [dish, count] : StringUtil::DeserializeFromStringToZellJson(text).Entries())
              if (int32_t read = 0; TryParseInt32(count.ToString(), read)) (item.*meal).Set(dish, read);
          }};
}

// Built at the first call and then shared by all items. The keys are part of the save format:
// after renaming one, the value in existing records would no longer be found. The name and the
// cell aren't in this table, because `DataToJson` and `JsonToData` handle them separately.
const std::vector<Field>& Fields() {
  static const std::vector<Field> fields = {
      Flag("lock", &Item::IsLocked),
      Flag("box", &Item::IsInBox),
      While(&Item::IsInBox, Store("boxLimit", &Item::OpenBoxLimit)),
      Flag("bubble", &Item::IsInBubble),
      While(&Item::IsInBubble, Time("dieDate", &Item::bubbleDieTime, DateTime::Max)),
      Store("remainUse", &Item::chargeRemainUseTimes),
      Store("remainTotal", &Item::totalChargedCount),
      Time("chargeFinish", &Item::ChargeFinishDate, DateTime::Max),
      Store("remainUse_auto", &Item::chargeRemainUseTimes_Auto),
      Store("remainTotal_auto", &Item::totalChargedCount_Auto),
      Time("chargeFinish_auto", &Item::ChargeFinishDate_Auto, DateTime::Max),
      Flag("boxOpen", &Item::boxOpenDelayStart),
      Time("boxDelay", &Item::boxOpenDelayEndTime, DateTime::Min),
      Count("spawnCount", &Item::spawnCount),
      Count("autoSpawnCount", &Item::autoSpawnCount),
      Count("poolSpawnCount", &Item::poolSpawnCount),
      Flag("canSwallow", &Item::canSwallow),
      Count("swallowCount", &Item::swallowCount),
      Flag("ISReduceCD", &Item::ISReduceCD),
      Time("modelSwitchStartTime", &Item::modelSwitchStartTime, DateTime::Min),
      Flag("modelSwitchChanged", &Item::modelSwitchChanged),
      Time("boosterDieTime", &Item::boosterDieTime, DateTime::Max),
      Time("boosterAffectEndTime", &Item::boosterAffectEndTime, DateTime::Min),
      Time("boosterAffectLastCheckTime", &Item::boosterAffectLastCheckTime, DateTime::Min),
      Dishes("curSwallowItemDic", &Item::curSwallowItemDic),
      Dishes("swallowedItemDic", &Item::swallowedItemDic),
      Time("dieEndTime", &Item::dieEndTime, DateTime::Max),
  };
  return fields;
}

// Tells the open board, whichever board the item belongs to. Does nothing if no board is open.
void TellBoardChanged() {
  if (const auto board = MergeLevelManager::Instance().CurrentMapData) board->TellCellsChanged();
}

void Discover(const Item& item) {
  if (const Ref<GameManager> game = GameManager::Instance()) game->TryNewDiscoveryItem(item.PrefabName);
}

/// The cell of an item whose saved cell can't be read. It lies outside every board, so that the board moves
/// the item to a free cell.
constexpr Osprey::IntVector2 NoCell{-1, -1};

/// Returns the value for `key` as text, also if it is a number or a boolean. Returns an empty string if the
/// key is missing.
std::string TextOf(const CustomJSONObject& record, const char* key) {
  const CustomJSONObject value = record[key];
  return value.isNull() ? "" : value.ToString();
}

}  // namespace

// `Definition` and `PrefabName` have to be set before the call of `ResetSwallowItem` at the end,
// which reads both to choose the dishes.
std::shared_ptr<MergeItemData> MergeItemData::Create(const std::string& templateName,
                                                     Osprey::IntVector2 cell) {
  const auto definition = MergeItemDefinition::Find(templateName);
  if (!definition) return nullptr;
  auto item = std::make_shared<MergeItemData>();
  item->Definition = definition;
  item->PrefabName = templateName;
  item->GridPos = cell;
  item->totalChargedCount = definition->TotalChargeCount;
  // A table value of 5 becomes 1 here, and 0 stays 0. The full number is only granted when a
  // `swallowZ` item has finished a meal.
  item->totalChargedCount_Auto = definition->TotalChargeCount_Auto > 0 ? 1 : 0;
  const Category category = definition->CategoryType;
  if (category == Category::wake)
    item->ChargeFinishDate = TimerSystem::UtcNow().AddSeconds(definition->ChargeLoopCDSecond);
  item->canSwallow = MergeItemKind::Of(category).eats;
  // A value below 1 leaves `dieEndTime` at `DateTime::Max`, so no countdown runs. The end is set
  // by the server's clock, and `TimeLeft` has to measure it with the same clock.
  if (definition->dieEndTime >= 1)
    item->dieEndTime = TimerSystem::ServerUtcNow().AddSeconds(definition->dieEndTime);
  item->ResetSwallowItem();
  return item;
}

std::shared_ptr<MergeItemData> MergeItemData::Clone() const {
  auto copy = std::make_shared<MergeItemData>(*this);
  // The copy above takes over every member, including the view in `ItemGO`. Without this line,
  // changes of the copy would also reach the listeners of the original.
  copy->Changed.Clear();
  return copy;
}

// The first matching case wins, so a running booster reports its own time even if `dieEndTime` is
// set. Without a definition the category counts as `simple`, which skips the branch that reads
// `Definition`.
std::optional<TimeSpan> MergeItemData::TimeLeft() const {
  const Category category = Definition ? Definition->CategoryType : Category::simple;
  std::optional<TimeSpan> left;
  if (category == Category::booster && IsBoosterStart())
    left = boosterDieTime - TimerSystem::UtcNow();
  else if (category == Category::modelSwitch && !modelSwitchChanged && modelSwitchStartTime != DateTime::Min)
    left = modelSwitchStartTime.AddSeconds(Definition->ModelSwitchCDTime) - TimerSystem::UtcNow();
  else if (dieEndTime != DateTime::Max)
    left = dieEndTime - TimerSystem::ServerUtcNow();
  // An empty optional compares as less than any value, so this one test covers both a missing
  // countdown and one that is over: 5 seconds are returned, while 0 or -3 seconds give nullopt.
  return left > TimeSpan() ? left : std::nullopt;
}

void MergeItemData::SaveBoard() {
  if (const auto board = MergeLevelManager::Instance().CurrentMapData) board->Save();
}

void MergeItemData::SaveBoardSoon() {
  if (const auto board = MergeLevelManager::Instance().CurrentMapData) board->SaveSoon();
}

// The members change before `Changed` is raised, so that listeners already see the item without
// its bubble. The functions for the lock and the box keep the same order.
void MergeItemData::SetData_OpenBubble() {
  IsInBubble = false;
  bubbleDieTime = DateTime::Max;
  SaveBoardSoon();
  Changed.Raise(MergeItemChange::BubbleOpened);
  TellBoardChanged();
}

void MergeItemData::SetData_OpenPack() {
  IsLocked = false;
  SaveBoardSoon();
  Discover(*this);
  Changed.Raise(MergeItemChange::LockOpened);
  TellBoardChanged();
}

void MergeItemData::SetData_OpenBox(bool hideAfterAni) {
  IsInBox = false;
  SaveBoardSoon();
  Changed.Raise(hideAfterAni ? MergeItemChange::BoxOpenedToHide : MergeItemChange::BoxOpened);
  // An item that is still locked isn't reported yet; `SetData_OpenPack` does this when the lock
  // opens.
  if (!IsLocked) Discover(*this);
  TellBoardChanged();
}

// Cells that the board doesn't have are left out, so an item at (1, 1) on a board that starts
// there gets at most (2, 1), (1, 2) and (2, 2), in this order.
std::vector<Osprey::IntVector2> MergeItemData::CalculateAroundAllGrid() const {
  std::vector<Osprey::IntVector2> around;
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  if (!board) return around;
  for (int y = GridPos.y - 1; y <= GridPos.y + 1; ++y)
    for (int x = GridPos.x - 1; x <= GridPos.x + 1; ++x)
      if (const Osprey::IntVector2 cell{x, y}; cell != GridPos && board->gridDataDict.Has(cell))
        around.push_back(cell);
  return around;
}

std::vector<std::shared_ptr<MergeItemData>> MergeItemData::CalculateAroundGridItem() const {
  std::vector<std::shared_ptr<MergeItemData>> around;
  // Without an open board the list of cells is empty, so the loop body, which uses
  // `CurrentMapData` unchecked, doesn't run. Cells without an item are skipped.
  for (const Osprey::IntVector2 cell : CalculateAroundAllGrid())
    if (const auto* const item = MergeLevelManager::Instance().CurrentMapData->itemDataDict.Find(cell))
      around.push_back(*item);
  return around;
}

// A running opening delay prevents merging only if the definition has a `BoxOpenTime` other than
// 0.
bool MergeItemData::CanMerge() const {
  return Definition && Definition->CanMerge && !(Definition->BoxOpenTime != 0 && IsInOpenDelay()) &&
         !IsInBubble && !IsInBox;
}

// Stricter than `CanMerge`, since `IsFree` also rules out locked items. The item at position 1 of
// its chain is refused; from position 2 on it can be split.
bool MergeItemData::CanSplitBySplitter() const {
  return Definition && !(Definition->BoxOpenTime != 0 && IsInOpenDelay()) && IsFree() &&
         Definition->HasChain() && Definition->ChainPosition > 1;
}

void MergeItemData::ResetSwallowItem() {
  if (!Definition || !MergeItemKind::Of(Definition->CategoryType).eats) return;
  curSwallowItemDic.Clear();
  swallowedItemDic.Clear();
  // Keeps both dictionaries in step: each wanted dish starts with an eaten count of 0. `count` is
  // the new total and not an increase. An empty name adds nothing.
  const auto want = [this](const std::string& dish, int32_t count) {
    if (dish.empty()) return;
    curSwallowItemDic.Set(dish, count);
    swallowedItemDic.Set(dish, 0);
  };
  if (Definition->CategoryType != Category::swallowT) {
    const std::vector<int32_t>& counts = Definition->swallowCountList;
    // Stops at the end of the shorter list: 3 counts and 2 pond ids give 2 draws.
    for (size_t i = 0; i < std::min(counts.size(), Definition->swallowPondIdList.size()); ++i)
      want(MergeRewardItemPool::FindSwallowPrefabFromPool(Definition->swallowPondIdList[i], *this),
           counts[i]);
    return;
  }
  const auto* const pool = SpecialEatenPropsPondDefinition::PoolDefinitionDict->Find(PrefabName);
  // Chooses no dishes if the cost of one of them is 0 or below. The loop below subtracts the costs of dishes
  // from a budget until nothing is left, so such a dish could make it endless.
  if (!pool || pool->cost.empty() || pool->cost.size() != pool->itemperfabName.size() ||
      std::ranges::any_of(pool->cost, [](int32_t cost) { return cost <= 0; }))
    return;
  // With a `MaxCost` of 10 and drawn costs of 4, 4 and 3, the budget goes from 10 to 6, 2 and -1.
  // The draw that overspends ends the loop and isn't added, so the item wants the dish that costs
  // 4 twice. A draw that brings the budget to exactly 0 still counts.
  for (int32_t budget = pool->MaxCost; budget > 0;) {
    const auto drawn = static_cast<size_t>(Random::Index(pool->cost.size()));
    budget -= pool->cost[drawn];
    const std::string& dish = pool->itemperfabName[drawn];
    const int32_t* const before = curSwallowItemDic.Find(dish);
    if (budget >= 0) want(dish, before ? *before + 1 : 1);
  }
}

void MergeItemData::SetSwallowDic(const std::optional<Meal>& recipe, const std::optional<Meal>& eaten) {
  if (recipe) curSwallowItemDic = *recipe;
  if (eaten) swallowedItemDic = *eaten;
}

// A dish without an eaten count passes as not eaten yet. With 3 wanted, 2 eaten gives true and 3
// eaten gives false. `canSwallow` isn't consulted.
bool MergeItemData::CanSwallowItem(const std::string& templateName) const {
  const int32_t* const wanted = curSwallowItemDic.Find(templateName);
  const int32_t* const eaten = swallowedItemDic.Find(templateName);
  return wanted && (!eaten || *eaten < *wanted);
}

bool MergeItemData::SwallowMergeItem(const std::string& templateName) {
  if (!CanSwallowItem(templateName)) return false;
  ++swallowedItemDic[templateName];
  ++swallowCount;
  // Has to be checked before `ResetSwallowItem`, which sets the eaten counts back to 0. Every
  // category except `swallowF` gets its next list at once; `swallowF` keeps the finished one and
  // so stays full.
  if (IsFullSwallow()) {
    canSwallow = false;
    const Category category = Definition->CategoryType;
    if (category != Category::swallowF) ResetSwallowItem();
    if (category == Category::swallowC || category == Category::swallowT) {
      // Replaces what was left instead of adding to it, so each meal gives exactly one full
      // supply.
      chargeRemainUseTimes = 0;
      totalChargedCount = Definition->TotalChargeCount;
    } else if (category == Category::swallowZ) {
      // Besides the full number of charges, this starts the wait for the next one from the present
      // moment.
      chargeRemainUseTimes_Auto = 0;
      totalChargedCount_Auto = Definition->TotalChargeCount_Auto;
      ChargeFinishDate_Auto = TimerSystem::UtcNow().AddSeconds(Definition->ChargeLoopCDSecond_Auto);
    }
  }
  SaveBoardSoon();
  Changed.Raise(MergeItemChange::Fed);
  return true;
}

// An item that wants nothing counts as full, because `none_of` is true for an empty dictionary.
bool MergeItemData::IsFullSwallow() const {
  return std::ranges::none_of(curSwallowItemDic,
                              [this](const auto& dish) { return CanSwallowItem(dish.first); });
}

// Both the charge in use and the stored charges must be used up; one item left in either keeps
// `canSwallow` unchanged. Neither saves the board nor raises `Changed`.
void MergeItemData::ResetCanSwallow() {
  if (Definition && Definition->CategoryType == Category::swallowZ && chargeRemainUseTimes_Auto <= 0 &&
      totalChargedCount_Auto <= 0)
    canSwallow = true;
}

CustomJSONObject MergeItemData::DataToJson(const MergeItemData& item) {
  CustomJSONObject record = CustomJSONObject::CreateDict();
  // An item without a name gives an empty record, for which `JsonToData` returns nullptr.
  if (item.PrefabName.empty()) return record;
  record.Set("name", item.PrefabName);
  record.Set("x", item.GridPos.x);
  record.Set("y", item.GridPos.y);
  for (const Field& field : Fields())
    if (const CustomJSONObject value = field.write(item)) record.Set(field.key, value);
  return record;
}

std::shared_ptr<MergeItemData> MergeItemData::JsonToData(const CustomJSONObject& record) {
  if (!record.isDict()) return nullptr;
  // Starts from the default values and not from `Create`, because a key that is left out stands
  // for the default. `Create` would give a used-up generator its full charges again at each load.
  auto item = std::make_shared<MergeItemData>();
  item->PrefabName = TextOf(record, "name");
  if (item->PrefabName.empty()) return nullptr;
  const std::string x = TextOf(record, "x"), y = TextOf(record, "y");
  // If only y is unreadable, x has already been stored, so `NoCell` replaces both. A bad cell is
  // logged and the item is kept, whereas an unknown name below discards it. `isMissing` only
  // selects the message.
  if (!TryParseInt32(x, item->GridPos.x) || !TryParseInt32(y, item->GridPos.y)) {
    const bool isMissing = !record["x"] || !record["y"];
    Log::Error((isMissing ? "存储的数据没有格子坐标！" : "存储的数据没有格子坐标错误！x:" + x + ",y:" + y) +
               " (the saved " + item->PrefabName + " has no valid cell)");
    item->GridPos = NoCell;
  }
  item->Definition = MergeItemDefinition::Find(item->PrefabName);
  if (!item->Definition) {
    Osprey::LogUtils::LogErrorToSDK("[MergeItemData][JsonToData] error!" + item->PrefabName);
    return nullptr;
  }
  // Has to run before the check below, which examines the dishes that are loaded here.
  for (const Field& field : Fields()) field.read(*item, TextOf(record, field.key));
  // Chooses new dishes if one of the saved dishes no longer exists in the table of items, since the item
  // would wait for it forever.
  if (item->curSwallowItemDic.Empty() || std::ranges::any_of(item->curSwallowItemDic, [](const auto& dish) {
        return !MergeItemDefinition::Find(dish.first);
      }))
    item->ResetSwallowItem();
  return item;
}

}  // namespace tansy

#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/DateTime.h"
#include "base/EnumNames.h"
#include "base/Members.h"
#include "base/OrderedMap.h"
#include "base/Random.h"
#include "base/Vectors.h"
#include "engine/routines/Routine.h"
#include "game/orders/customers/TaskOrder.h"
#include "sdk/foundation/util/IntVector2.h"
#include "toolkit/json/CustomJSONObject.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

class MergeItemDefinition;
struct MergeLevelDefinition;
struct RandomOrderDefinition;
struct TaskOrderFixedDefinition;
struct TimedOrderDefinition;
namespace Osprey::Timer {
class TimerBase;
}

/// How far the orders are that need the item on a cell.
enum class TaskOrderState : int32_t { None, PartlyComplete, Completed };
ENUM_NAMES(TaskOrderState, None, PartlyComplete, Completed)

/// The customers' orders: which ones are open, what comes next, and what happens when one is
/// finished. Once a day a rush begins: for a while a special order pays more, or every order
/// pays a box on top.
class TaskOrderSystem : public Singleton<TaskOrderSystem> {
 public:
  using ItemRef = std::shared_ptr<const MergeItemDefinition>;
  using ItemList = std::vector<ItemRef>;

  /// The player's level; 0 before the player is loaded.
  static int32_t CurrentLevel();

  /// The open orders, as they are shown; new ones come last.
  std::vector<TaskOrderRef> currentList;
  /// Their rows don't come again at this level.
  std::vector<TaskOrderRef> currentLevelFinishedList;
  std::vector<std::string> finishedFixedList;

  /// Loads the orders and brings them up to date; again after a cloud restore.
  void InitSystem();
  void LoadData();
  void SaveData();

  /// Brings as many customers as the player's level asks for, and saves.
  void RefreshOrder();
  /// Whether the order is an open one.
  bool HasTaskOrder(const TaskOrderRef& order) const;

  // --- What may be ordered ------------------------------------------------------------------

  using RandomOrderRef = std::shared_ptr<const RandomOrderDefinition>;
  /// Draws rows, so that there are as many orders of each difficulty as `difficultyList` says.
  /// Those that were finished at this level don't come again.
  std::vector<RandomOrderRef> GetRandomOrderList(TaskOrderType orderType,
                                                 const std::vector<int32_t>& difficultyList) const;
  /// Whether the player can make the item yet.
  static bool CheckTaskOrderCanRandom(const ItemRef& definition);
  /// What a customer pays for one of the item. It rises with the player's level.
  static int32_t CoinsForOne(const MergeItemDefinition& item);
  /// An item whose score lies between the two, and one with the highest score up to `maxTaskScore`.
  /// The second list counts only when the first has no such item.
  static ItemRef RandomOneElement(const ItemList& firstList, const ItemList& secondList, float minTaskScore,
                                  float maxTaskScore);
  static ItemRef GetMaxTaskScoreElement(const ItemList& firstList, const ItemList& secondList,
                                        float maxTaskScore, const ItemRef& exclude);
  /// From the second list only when the first has too few.
  template <class T>
  static T GetRandomElement(const std::vector<T>& firstList, const std::vector<T>& secondList) {
    const std::vector<T>& list = firstList.empty() ? secondList : firstList;
    return list.empty() ? T() : list[Random::Index(list.size())];
  }
  template <class T>
  static std::vector<T> GetRandomElements(std::vector<T> firstList, std::vector<T> secondList,
                                          int32_t count) {
    std::vector<T> picks;
    for (std::vector<T>* const list : {&firstList, &secondList})
      while (std::ssize(picks) < count && !list->empty()) {
        const auto pick = list->begin() + Random::Index(list->size());
        picks.push_back(std::move(*pick));
        list->erase(pick);
      }
    return picks;
  }
  /// The greater its weight, the more often. None when no row has any.
  template <class Row>
  static std::shared_ptr<const Row> DrawByWeight(const std::vector<std::shared_ptr<const Row>>& rows) {
    int64_t total = 0;
    for (const auto& row : rows) total += std::max(0, row->weight);
    int64_t draw = Random::Long(1, total);
    for (const auto& row : rows)
      if (row->weight > 0 && (draw -= row->weight) <= 0) return row;
    return nullptr;
  }
  /// One who isn't there yet, as long as there is one.
  static std::string GetRandomNPC(OrderedSet<std::string>& exclude, bool addlist);
  /// Whether the name is that of a customer's template. Saved orders may name anything.
  static bool IsCustomer(const std::string& name);

  // --- The rush -------------------------------------------------------------------------------

  struct FrenzyDataStruct {
    /// `Min` when there was none yet.
    DateTime startTime;
    /// In seconds.
    int32_t duration = 0;
    /// One of these; 0 before the first.
    static constexpr int32_t SpecialOrder = 1, BoxOnEveryOrder = 2;
    int32_t orderType = 0;
    MEMBERS(FrenzyDataStruct, startTime, duration, orderType)
  };
  enum class FrenzyOrderState : int32_t { None, CanStart, InProgress, InCD };

  bool frenzyOpen_Remote = false;
  int32_t frenzyOpenLv_Remote = 10;
  FrenzyDataStruct frenzyDataStruct;
  /// Special orders that were had. They come again once all of the level were.
  std::vector<std::string> eliminateFrenzyOrderList;
  /// Joins the open orders when they are refreshed.
  std::shared_ptr<const TimedOrderDefinition> frenzyOrderDef;
  /// A rush has begun that the player wasn't told of. The map's screen does, and clears it.
  bool NeedShowPanel = false;

  void LoadRemoteConfig();
  /// Begins today's rush, if there was none yet, and ends what is over.
  void RefreshOrderFrenzy();
  /// For the end of this rush and the beginning of the next one.
  void AddTimerToRefresh();
  void TryStartOrderFrenzy();
  /// The special order goes.
  void TryCloseOrderFrenzy();
  FrenzyOrderState GetFrenzyOrderState() const;
  /// When today's rush ends: with the day at the latest.
  DateTime FreanzyOrderLeftTime() const;
  using TimedOrderRef = std::shared_ptr<const TimedOrderDefinition>;
  TimedOrderRef RandomFrenzyOrder(const std::vector<TimedOrderRef>& orderList);
  /// The box on top of an order, and what is in it.
  static std::string GetFrenzyExtraRewardName(int32_t difficulty);
  static MergeRewardItem GetExtraRewardByBoxName(const std::string& boxName);

  // --- Finishing -------------------------------------------------------------------------------

  /// For the item on a cell of the open board.
  void CheckTaskOrderFinishState(Osprey::IntVector2 gridPos, TaskOrderState& orderState);
  /// Pays, takes what the order needs, lets it fly to `itemPos`, the places on the card with the
  /// names of their items, and brings the next orders. An order that isn't open does nothing.
  Routine FinishOrder(TaskOrderRef taskOrder, Vec3 startworldPos,
                      std::vector<std::pair<std::string, Vec3>> itemPos, bool refresUI);
  /// Ends the order that waited for the level.
  void TryFinishOrderOnLevelUp();

  // --- The cloud's record -----------------------------------------------------------------------

  static CustomJSONObject GetLocalData();
  /// Into the store, and in place of the open orders. `InitSystem` then brings them up to date.
  static void SetLocalData(const CustomJSONObject& record);

 private:
  /// Comes with a customer of its own.
  TaskOrder& AddOrder(TaskOrderType type, std::vector<MergeRewardItem> needs, MergeRewardItem reward,
                      std::string row = "");
  void AddMissingOrders(const MergeLevelDefinition& level);
  void MakeUpOrders(int32_t coinOrders, int32_t toolOrders);
  /// Whether somebody wants just the same, or will with a fixed or special order.
  bool IsWanted(const std::vector<MergeRewardItem>& needs) const;
  void AddFixedOrders();
  void DropUnfillable();
  /// The cards on the open board.
  static void ShowOrders();
  void OnNextDay();
  void CloseEndedFrenzy();
  /// With what the rush and a buff on the board add.
  std::vector<MergeRewardItem> PayOf(const TaskOrder& order) const;

  std::shared_ptr<Osprey::Timer::TimerBase> frenzyEnd_, nextDay_;
};

}  // namespace tansy

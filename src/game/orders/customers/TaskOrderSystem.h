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

/// How complete the orders are that need the item on a cell.
enum class TaskOrderState : int32_t { None, PartlyComplete, Completed };
ENUM_NAMES(TaskOrderState, None, PartlyComplete, Completed)

/// The customers' orders: which are open, which come next, and what happens when one is finished. Once a day
/// there is a rush: for a limited time, either a special order pays more, or every order pays an extra box.
class TaskOrderSystem : public Singleton<TaskOrderSystem> {
 public:
  using ItemRef = std::shared_ptr<const MergeItemDefinition>;
  using ItemList = std::vector<ItemRef>;

  /// The player's level; 0 before the player is loaded.
  static int32_t CurrentLevel();

  /// The open orders, oldest first.
  std::vector<TaskOrderRef> currentList;
  /// The orders that were finished at the current level. Their table rows aren't used again before the next
  /// level.
  std::vector<TaskOrderRef> currentLevelFinishedList;
  std::vector<std::string> finishedFixedList;

  /// Loads the orders and brings them up to date. Called again after a restore from the cloud.
  void InitSystem();
  void LoadData();
  void SaveData();

  /// Adds as many orders as the player's level requires, and saves.
  void RefreshOrder();
  /// Whether the order is open.
  bool HasTaskOrder(const TaskOrderRef& order) const;

  // --- The items that orders need -----------------------------------------------------------

  using RandomOrderRef = std::shared_ptr<const RandomOrderDefinition>;
  /// Draws table rows until there are as many orders of each difficulty as `difficultyList` requires. Doesn't
  /// draw rows that were finished at this level.
  std::vector<RandomOrderRef> GetRandomOrderList(TaskOrderType orderType,
                                                 const std::vector<int32_t>& difficultyList) const;
  /// Whether orders can ask for the item: it fits the player's level, and if it comes from generators, the
  /// player has found one of them.
  static bool CheckTaskOrderCanRandom(const ItemRef& definition);
  /// Returns the coins that a customer pays for one of the item. The price rises with the player's level.
  static int32_t CoinsForOne(const MergeItemDefinition& item);
  /// `RandomOneElement` draws an item whose score is within the limits, `GetMaxTaskScoreElement` one with the
  /// highest score up to `maxTaskScore`. The second list is only used if the first contains no such item.
  static ItemRef RandomOneElement(const ItemList& firstList, const ItemList& secondList, float minTaskScore,
                                  float maxTaskScore);
  static ItemRef GetMaxTaskScoreElement(const ItemList& firstList, const ItemList& secondList,
                                        float maxTaskScore, const ItemRef& exclude);
  /// The second list is only used if the first has too few elements.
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
  /// Draws a row; the greater its weight, the more often. Returns nullptr if no row has a weight above 0.
  template <class Row>
  static std::shared_ptr<const Row> DrawByWeight(const std::vector<std::shared_ptr<const Row>>& rows) {
    int64_t total = 0;
    for (const auto& row : rows) total += std::max(0, row->weight);
    int64_t draw = Random::Long(1, total);
    for (const auto& row : rows)
      if (row->weight > 0 && (draw -= row->weight) <= 0) return row;
    return nullptr;
  }
  /// Draws a customer who isn't in `exclude`, or any customer if all of them are. `addlist` adds the result
  /// to `exclude`.
  static std::string GetRandomNPC(OrderedSet<std::string>& exclude, bool addlist);
  /// Whether the name is that of a customer's template. Saved orders may contain any name.
  static bool IsCustomer(const std::string& name);

  // --- The rush -------------------------------------------------------------------------------

  struct FrenzyDataStruct {
    /// `Min` if there hasn't been a rush yet.
    DateTime startTime;
    /// In seconds.
    int32_t duration = 0;
    /// The kinds of rushes. `orderType` is 0 before the first rush.
    static constexpr int32_t SpecialOrder = 1, BoxOnEveryOrder = 2;
    int32_t orderType = 0;
    MEMBERS(FrenzyDataStruct, startTime, duration, orderType)
  };
  enum class FrenzyOrderState : int32_t { None, CanStart, InProgress, InCD };

  bool frenzyOpen_Remote = false;
  int32_t frenzyOpenLv_Remote = 10;
  FrenzyDataStruct frenzyDataStruct;
  /// Ids of the special orders that the player has had. They can come again when all special orders of the
  /// level were used.
  std::vector<std::string> eliminateFrenzyOrderList;
  /// The special order that the next `RefreshOrder` adds to the open orders.
  std::shared_ptr<const TimedOrderDefinition> frenzyOrderDef;
  /// Whether a rush has begun that the player hasn't been told about yet. `UIPanel_OrderFrenzy` announces it
  /// in town.
  bool NeedShowPanel = false;

  void LoadRemoteConfig();
  /// Starts today's rush if there hasn't been one yet, and ends a rush whose time is over.
  void RefreshOrderFrenzy();
  /// Sets the timers for the end of the current rush and for the next day.
  void AddTimerToRefresh();
  void TryStartOrderFrenzy();
  /// Removes the special order.
  void TryCloseOrderFrenzy();
  FrenzyOrderState GetFrenzyOrderState() const;
  /// Returns when today's rush ends, which is at the end of the day at the latest.
  DateTime FreanzyOrderLeftTime() const;
  using TimedOrderRef = std::shared_ptr<const TimedOrderDefinition>;
  TimedOrderRef RandomFrenzyOrder(const std::vector<TimedOrderRef>& orderList);
  /// Return the name of the extra box for a difficulty, and a reward drawn from this box.
  static std::string GetFrenzyExtraRewardName(int32_t difficulty);
  static MergeRewardItem GetExtraRewardByBoxName(const std::string& boxName);

  // --- Finishing -------------------------------------------------------------------------------

  /// Finds out how complete the orders are that need the item on a cell of the open board.
  void CheckTaskOrderFinishState(Osprey::IntVector2 gridPos, TaskOrderState& orderState);
  /// Pays for an open order and brings the next ones. If `refresUI` is true, the needed items must be there;
  /// they are removed and fly to the slots on the card, which `itemPos` lists with the names of their items.
  /// Does nothing if the order isn't open.
  Routine FinishOrder(TaskOrderRef taskOrder, Vec3 startworldPos,
                      std::vector<std::pair<std::string, Vec3>> itemPos, bool refresUI);
  /// Finishes the order that announced new orders for this level.
  void TryFinishOrderOnLevelUp();

  // --- The cloud's record -----------------------------------------------------------------------

  static CustomJSONObject GetLocalData();
  /// Replaces the saved and the open orders. `InitSystem` has to be called afterwards to bring them up to
  /// date.
  static void SetLocalData(const CustomJSONObject& record);

 private:
  /// Adds an order and draws a customer for it.
  TaskOrder& AddOrder(TaskOrderType type, std::vector<MergeRewardItem> needs, MergeRewardItem reward,
                      std::string row = "");
  void AddMissingOrders(const MergeLevelDefinition& level);
  void MakeUpOrders(int32_t coinOrders, int32_t toolOrders);
  /// Whether another order needs exactly the same: an open one, a fixed one that may still come, or the
  /// special order.
  bool IsWanted(const std::vector<MergeRewardItem>& needs) const;
  void AddFixedOrders();
  void DropUnfillable();
  /// Updates the cards on the open board.
  static void ShowOrders();
  void OnNextDay();
  void CloseEndedFrenzy();
  /// Returns everything that the order pays, including the extras from the rush and from a buff on the board.
  std::vector<MergeRewardItem> PayOf(const TaskOrder& order) const;

  std::shared_ptr<Osprey::Timer::TimerBase> frenzyEnd_, nextDay_;
};

}  // namespace tansy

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

/// Whether an open order needs the item on a cell of the board. `PartlyComplete`: yes, but other items of the
/// order are missing. `Completed`: yes, and the player has all items of the order.
enum class TaskOrderState : int32_t { None, PartlyComplete, Completed };
ENUM_NAMES(TaskOrderState, None, PartlyComplete, Completed)

/// The customers' orders: which are open, which come next, and what happens when one is finished. Once a day
/// there is a rush: for a limited time, either a special order pays more, or every order pays an extra box.
class TaskOrderSystem : public Singleton<TaskOrderSystem> {
 public:
  using ItemRef = std::shared_ptr<const MergeItemDefinition>;
  using ItemList = std::vector<ItemRef>;

  /// Returns the player's level.
  static int32_t CurrentLevel();

  /// The open orders, oldest first.
  std::vector<TaskOrderRef> currentList;
  /// Orders that were finished recently. Their table rows aren't used again before the player reaches the
  /// next level.
  std::vector<TaskOrderRef> currentLevelFinishedList;
  /// Ids of the finished orders from the table "order" that come only once.
  std::vector<std::string> finishedFixedList;

  /// Loads the saved orders. Then adds and removes orders to fit the player's level, and starts or ends the
  /// daily rush. Called again after a restore from the cloud.
  void InitSystem();
  void LoadData();
  void SaveData();

  /// Adds the orders that are missing at the player's level, removes those that can't be finished any more,
  /// and saves.
  void RefreshOrder();
  /// Whether the order is open.
  bool HasTaskOrder(const TaskOrderRef& order) const;

  // --- The items that orders need -----------------------------------------------------------

  using RandomOrderRef = std::shared_ptr<const RandomOrderDefinition>;
  /// Returns random rows of the table "RandomOrder" for the orders that are missing. `difficultyList[i]` is
  /// the number of orders with the difficulty `i` that should be open. Leaves out rows whose orders are open
  /// or were finished at this level.
  std::vector<RandomOrderRef> GetRandomOrderList(TaskOrderType orderType,
                                                 const std::vector<int32_t>& difficultyList) const;
  /// Whether orders can ask for the item at the player's level. If the item comes from generators, the player
  /// must have found one of them first.
  static bool CheckTaskOrderCanRandom(const ItemRef& definition);
  /// Returns the coins that a customer pays for a single item. The price rises with the player's level.
  static int32_t CoinsForOne(const MergeItemDefinition& item);
  /// Returns a random item whose `taskScoreBase` is from `minTaskScore` to `maxTaskScore`. Searches the
  /// second list only if the first contains no such item. Returns nullptr if neither list contains one.
  static ItemRef RandomOneElement(const ItemList& firstList, const ItemList& secondList, float minTaskScore,
                                  float maxTaskScore);
  /// Returns the item with the highest `taskScoreBase` that isn't above `maxTaskScore`, or a random one if
  /// several have this score. Never returns `exclude`. Searches the second list only if the first contains no
  /// such item. Returns nullptr if neither list contains one.
  static ItemRef GetMaxTaskScoreElement(const ItemList& firstList, const ItemList& secondList,
                                        float maxTaskScore, const ItemRef& exclude);
  /// Returns a random element of the first list, or of the second list if the first is empty. Returns `T()`
  /// if both are empty.
  template <class T>
  static T GetRandomElement(const std::vector<T>& firstList, const std::vector<T>& secondList) {
    const std::vector<T>& list = firstList.empty() ? secondList : firstList;
    return list.empty() ? T() : list[Random::Index(list.size())];
  }
  /// Returns up to `count` different random elements of the first list. If it has too few, takes the rest
  /// from the second list.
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
  /// Returns a random row. The chance of each row is proportional to its weight. Returns nullptr if no row
  /// has a weight above 0.
  template <class Row>
  static std::shared_ptr<const Row> DrawByWeight(const std::vector<std::shared_ptr<const Row>>& rows) {
    int64_t total = 0;
    for (const auto& row : rows) total += std::max(0, row->weight);
    int64_t draw = Random::Long(1, total);
    for (const auto& row : rows)
      if (row->weight > 0 && (draw -= row->weight) <= 0) return row;
    return nullptr;
  }
  /// Returns a random customer who isn't in `exclude`. If `exclude` contains all customers, returns any of
  /// them. If `addlist` is true, adds the result to `exclude`.
  static std::string GetRandomNPC(OrderedSet<std::string>& exclude, bool addlist);
  /// Returns whether there is a customer with this template name. Needed for saved orders, which may contain
  /// the name of a customer that no longer exists.
  static bool IsCustomer(const std::string& name);

  // --- The rush -------------------------------------------------------------------------------

  struct FrenzyDataStruct {
    /// When the last order rush began; `Min` if there hasn't been one yet.
    DateTime startTime;
    /// Duration of the order rush in seconds.
    int32_t duration = 0;
    /// The two kinds of an order rush, as values of `orderType`: a special order pays more, or every order
    /// also pays a random reward from a box. Before the first rush, `orderType` is 0.
    static constexpr int32_t SpecialOrder = 1, BoxOnEveryOrder = 2;
    int32_t orderType = 0;
    MEMBERS(FrenzyDataStruct, startTime, duration, orderType)
  };
  /// `CanStart`: there has been no order rush today. `InCD`: today's order rush is over. `None` never occurs.
  enum class FrenzyOrderState : int32_t { None, CanStart, InProgress, InCD };

  bool frenzyOpen_Remote = false;
  int32_t frenzyOpenLv_Remote = 10;
  FrenzyDataStruct frenzyDataStruct;
  /// Ids of the special orders that the player has already had in an order rush. They can come again when all
  /// special orders of the level were used.
  std::vector<std::string> eliminateFrenzyOrderList;
  /// The special order of an order rush that has just begun. The next call of `RefreshOrder` adds it to the
  /// open orders.
  std::shared_ptr<const TimedOrderDefinition> frenzyOrderDef;
  /// Whether an order rush has begun that `UIPanel_OrderFrenzy` still has to announce to the player in town.
  bool NeedShowPanel = false;

  void LoadRemoteConfig();
  /// Ends an order rush whose time is over. If there hasn't been one today, starts one. Players below the
  /// level `frenzyOpenLv_Remote` get none.
  void RefreshOrderFrenzy();
  /// Called when the panel that announces the order rush opens.
  static void OnFrenzyAnnounced();
  /// Sets a timer for the end of the current order rush, and one for midnight (UTC), when the next rush can
  /// begin.
  void AddTimerToRefresh();
  void TryStartOrderFrenzy();
  /// Removes the special order of an order rush from the open orders.
  void TryCloseOrderFrenzy();
  FrenzyOrderState GetFrenzyOrderState() const;
  /// Returns when the most recent order rush ends or has ended; `Min` if there hasn't been one. Every rush
  /// ends at midnight (UTC), even if its duration isn't over.
  DateTime FreanzyOrderLeftTime() const;
  using TimedOrderRef = std::shared_ptr<const TimedOrderDefinition>;
  TimedOrderRef RandomFrenzyOrder(const std::vector<TimedOrderRef>& orderList);
  /// Returns the name of the extra box that an order of this difficulty pays during an order rush or because
  /// of a buff on the board.
  static std::string GetFrenzyExtraRewardName(int32_t difficulty);
  /// Returns a random reward from the possible contents of the extra box with this name.
  static MergeRewardItem GetExtraRewardByBoxName(const std::string& boxName);

  // --- Finishing -------------------------------------------------------------------------------

  /// Sets `orderState` for the item on this cell of the open board: whether an order needs the item, and if
  /// so, whether the player has all items of the order.
  void CheckTaskOrderFinishState(Osprey::IntVector2 gridPos, TaskOrderState& orderState);
  /// Finishes an open order: pays the rewards and adds new orders. Does nothing if the order isn't open.
  ///
  /// If `refresUI` is true, takes the needed items from the board or its bags and makes them fly to the
  /// order's card. Does nothing if any of them are missing. `itemPos` contains the name of each needed item
  /// and the position of its slot on the card. The flight of the rewards begins at `startworldPos`.
  Routine FinishOrder(TaskOrderRef taskOrder, Vec3 startworldPos,
                      std::vector<std::pair<std::string, Vec3>> itemPos, bool refresUI);
  /// Removes the card that announced new orders for the level that the player has now reached.
  void TryFinishOrderOnLevelUp();

  // --- The cloud's record -----------------------------------------------------------------------

  static CustomJSONObject GetLocalData();
  /// Replaces all orders with those from the cloud. The caller has to call `InitSystem` afterwards.
  static void SetLocalData(const CustomJSONObject& record);

 private:
  /// Adds an order with a random customer.
  TaskOrder& AddOrder(TaskOrderType type, std::vector<MergeRewardItem> needs, MergeRewardItem reward,
                      std::string row = "");
  void AddMissingOrders(const MergeLevelDefinition& level);
  void MakeUpOrders(int32_t coinOrders, int32_t toolOrders);
  void AddFixedOrders();
  void DropUnfillable();
  /// Updates the order cards above the open board.
  static void ShowOrders();
  void OnNextDay();
  void CloseEndedFrenzy();
  /// Returns all rewards that the order pays now, including the extra rewards of an order rush and of a buff
  /// on the board.
  std::vector<MergeRewardItem> PayOf(const TaskOrder& order) const;

  std::shared_ptr<Osprey::Timer::TimerBase> frenzyEndTimer_, nextDayTimer_;
};

}  // namespace tansy

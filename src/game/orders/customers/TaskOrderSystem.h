#pragma once

#include <cstdint>
#include <functional>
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
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

class MergeItemDefinition;
struct MergeLevelDefinition;
struct RandomOrderDefinition;
struct TaskOrderFixedDefinition;
struct TimedOrderDefinition;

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
  /// Draws rows for the orders that are missing, of which `difficultyList` has the number for
  /// each difficulty.
  std::vector<RandomOrderRef> GetRandomOrderList(TaskOrderType orderType,
                                                 const std::vector<int32_t>& difficultyList) const;
  /// Whether the player can make the item yet.
  static bool CheckTaskOrderCanRandom(const ItemRef& definition);
  /// An item whose score lies between the two, and one with the highest score up to `maxTaskScore`.
  /// The second list counts only when the first has none.
  static ItemRef RandomOneElement(const ItemList& firstList, const ItemList& secondList, float minTaskScore,
                                  float maxTaskScore);
  static ItemRef GetMaxTaskScoreElement(const ItemList& firstList, const ItemList& secondList,
                                        float maxTaskScore, const ItemRef& exclude);
  /// From the second list only what the first one lacks.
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
  /// A customer who isn't there yet, as long as there is one.
  static std::string GetRandomNPC(OrderedSet<std::string>& exclude, bool addlist);

  // --- The rush -------------------------------------------------------------------------------

  struct FrenzyDataStruct {
    /// `Min` when there was none yet.
    DateTime startTime;
    /// In seconds.
    int32_t duration = 0;
    /// 1: a special order, 2: a box on top of every order.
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
  void RefreshOrderFrenzy();
  void AddTimerToRefresh();
  void TryStartOrderFrenzy();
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
  /// Only into the store; the next `LoadData` reads it.
  static void SetLocalData(const CustomJSONObject& record);
};

}  // namespace tansy

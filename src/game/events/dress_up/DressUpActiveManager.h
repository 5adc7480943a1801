#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Json.h"
#include "base/RunState.h"
#include "game/events/dress_up/DressUpActiveDefinition.h"
#include "game/events/dress_up/DressUpActiveTaskItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The dress-up event: a chain of tasks that cost items of the board, and a shop that sells decorations for
/// the event's coins. It opens at its start time if the player has finished the story task that unlocks it.
/// The shop stays open for one more day after the event.
///
/// If the tables of the saved event are missing, the event sleeps: it is closed, and its record is kept on
/// the device and in the cloud until the tables are back.
class DressUpActiveManager : public Singleton<DressUpActiveManager> {
 public:
  using TaskRef = std::shared_ptr<DressUpActiveTaskItem>;
  using ShopItemRef = std::shared_ptr<const DressUpActiveShopItem>;
  using DressUpActiveType = DressUpActiveDefinition::DressUpActiveType;

  /// The key of the event's first task in `DressUpActiveConfig::DressUpActiveTaskDict`.
  static constexpr const char* Christmas = "SpurLine2";

  /// The open tasks, in the order in which they opened.
  std::vector<TaskRef> NowOpenTask;
  /// Open tasks that `UIPanel_DressUpActiveTask` will show with an animation, because they are new.
  std::vector<TaskRef> AddTaskList;
  /// Whether the event was open at the last call of `GetIsOpenDressUPActive`.
  bool IsActive = false;
  /// The first task of the event. All other parts of the event open after it.
  TaskRef preTask;
  bool IsPreTaskComplete = false;
  DressUpActiveType ActiveType = DressUpActiveType::none;
  int32_t AllCoin = 0;
  /// The number of completed tasks. The first task doesn't count.
  int32_t CompeleteTaskCount = 0;
  int32_t AllTaskCount = 0;
  /// When the event began for this player, when it ends, and when its shop closes.
  DateTime BeginTime, EndTime, EndEXchangeTime;
  /// Whether the event's opening scene has not been played yet.
  bool PlayCloseUp = false;
  bool isInit = false;

  // The state of the gift pack that is offered now. The offer ends three days after it has started.
  bool isOpenGift = false;
  DateTime endGiftTime;
  DressUpActiveDefinition::Gift nowgift;
  /// How many times the player can still buy each of the three parts of the pack. Always 3, because no panel
  /// sells the pack.
  std::vector<int32_t> nowGiftTime;
  /// The index of the pack in `NowActive->gifts`; -1 if none is offered.
  int32_t giftCount = -1;

  static inline RunState<OrderedMap<std::string, TaskRef>> AllTaskDict;
  static inline RunState<std::vector<ShopItemRef>> AllShopItem;
  static inline RunState<DressUpActiveDefinition::DressUpActive> NowActive;

  // --- Open and closed -------------------------------------------------------------------------

  /// Opens or closes the event according to the time, and saves the state. Returns whether it is open.
  bool GetIsOpenDressUPActive();
  /// Returns whether the shop is open: during the event and one day longer.
  bool ExChangeIsOpen() const;
  /// Returns whether the shop is open and the player has done the first task. Changes no state.
  bool IsReached() const { return IsPreTaskComplete && ExChangeIsOpen(); }
  /// Starts the event. Returns false if there is a saved event whose tables are missing.
  bool StartActive(DressUpActiveType type);
  /// Unused by this game.
  void CloseActive();
  /// Takes the player's coins and tasks of the last event away, and opens the first task. `IsPreTaskComplete`
  /// keeps its value, so a player who has once completed this task can use the shop at once.
  void ResetActive(DressUpActiveType type);
  /// Loads the player's progress, and the tasks and decorations of the event.
  void Init_Active();
  void InitAllTaskItemByActiveType();

  /// If no gift pack is on offer, starts the offer of a pack whose opening times include the current time.
  /// Returns whether a pack is on offer now.
  bool ChickGift();
  bool HasGift() const;
  void OpenGiftPage() const {}

  /// Plays the sound of a click and does nothing else, because the event has no board of its own.
  void EnterActiveMergePage() const;
  /// Unused by this game.
  void ActiveCloseUpAndTutor();

  // --- Tasks and coins -------------------------------------------------------------------------

  /// Completes a task and opens the tasks that follow it. Does nothing if the task isn't open.
  void CompeleteTask(TaskRef task);
  /// Returns the name of the board that pays for the task: the main board for the first task, the open board
  /// for all others. If no board is open, the main board pays.
  std::string PayingBoard(const DressUpActiveTaskItem& task) const;
  TaskRef GetTaskItem(const std::string& taskId) const;
  /// Opens a task. Returns false if it is already open.
  bool AddNowOpenTask(TaskRef item);
  std::vector<std::string> GetNowTaskList() const;
  /// Returns the progress within the current round of rewards, from 0 to 1. After each round, the rewards
  /// start again from the first.
  float RoundShare() const;
  int32_t DoneInRound() const;

  /// Returns the area whose decorations are for sale; "AllGet" if the player has all decorations.
  std::string GetShopStage() const;
  /// Pays with event coins. Returns false if the player has too few.
  bool CostCoin(int32_t cost);
  /// Unused while the event is switched off.
  void AddCoin(int32_t num, const std::string& reason);

  // --- Saving ----------------------------------------------------------------------------------

  void SaveData();
  void LoadData();
  Json GetSaveDataToFirestore() const;
  void SetSaveDataFromFirestore(const Json& record);

 private:
  void PayMilestones() const;
  /// Returns whether the player has begun the event. Returns false again if the tables get a later opening
  /// time, for example for the next year: the player then starts from the beginning.
  bool HasBegun() const;

  /// Whether the tables of the saved event are missing.
  bool isAsleep_ = false;
};

}  // namespace tansy

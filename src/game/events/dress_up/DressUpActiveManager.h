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

/// The dress-up event: a chain of tasks that take things from the board, and a shop that sells
/// decorations for the event's own coins. It opens when its days have come and its story task is done.
/// The shop stays for one more day.
///
/// The record of an event whose tables are missing is left alone, here and in the cloud: the event
/// sleeps until they are back.
class DressUpActiveManager : public Singleton<DressUpActiveManager> {
 public:
  using TaskRef = std::shared_ptr<DressUpActiveTaskItem>;
  using ShopItemRef = std::shared_ptr<const DressUpActiveShopItem>;
  using DressUpActiveType = DressUpActiveDefinition::DressUpActiveType;

  /// The group of the first task in the tables.
  static constexpr const char* Christmas = "SpurLine2";

  /// In the order in which they opened.
  std::vector<TaskRef> NowOpenTask;
  /// Those of them that the task panel has yet to let appear.
  std::vector<TaskRef> AddTaskList;
  bool IsActive = false;
  /// The first task of the event. Everything but this task waits until it is done.
  TaskRef preTask;
  bool IsPreTaskComplete = false;
  DressUpActiveType ActiveType = DressUpActiveType::none;
  int32_t AllCoin = 0;
  /// Without the first one.
  int32_t CompeleteTaskCount = 0;
  int32_t AllTaskCount = 0;
  /// When the event began for this player, and its ends.
  DateTime BeginTime, EndTime, EndEXchangeTime;
  /// The scene that opens the event has yet to play.
  bool PlayCloseUp = false;
  bool isInit = false;

  // An offer that shows for three days once it has opened.
  bool isOpenGift = false;
  DateTime endGiftTime;
  DressUpActiveDefinition::Gift nowgift;
  std::vector<int32_t> nowGiftTime;
  int32_t giftCount = -1;

  static inline RunState<OrderedMap<std::string, TaskRef>> AllTaskDict;
  static inline RunState<std::vector<ShopItemRef>> AllShopItem;
  static inline RunState<DressUpActiveDefinition::DressUpActive> NowActive;

  // --- Open and closed -------------------------------------------------------------------------

  /// Opens the event and closes it when its time has come, and saves that.
  bool GetIsOpenDressUPActive();
  /// While the event runs, and one day longer.
  bool ExChangeIsOpen() const;
  /// The same for a player who has done the first task. Changes nothing.
  bool IsReached() const { return IsPreTaskComplete && ExChangeIsOpen(); }
  /// False while the tables lack the event that is saved.
  bool StartActive(DressUpActiveType type);
  void CloseActive();
  void ResetActive(DressUpActiveType type);
  void Init_Active();
  void InitAllTaskItemByActiveType();

  /// Opens the next offer when its time has come. Whether one shows.
  bool ChickGift();
  bool HasGift() const;
  void OpenGiftPage() const {}

  /// The event has no board of its own: only the button sounds.
  void EnterActiveMergePage() const;
  void ActiveCloseUpAndTutor();

  // --- Tasks and coins -------------------------------------------------------------------------

  /// A task that is not open changes nothing.
  void CompeleteTask(TaskRef task);
  TaskRef GetTaskItem(const std::string& taskId) const;
  /// False for one that is open already.
  bool AddNowOpenTask(TaskRef item);
  std::vector<std::string> GetNowTaskList() const;
  /// Of the round of tasks that has begun, from 0 to 1.
  float RoundShare() const;
  int32_t DoneInRound() const;

  /// The area whose decorations are on sale; "AllGet" when the player has them all.
  std::string GetShopStage() const;
  /// False when they don't suffice.
  bool CostCoin(int32_t cost);
  void AddCoin(int32_t num, const std::string& reason);

  // --- Saving ----------------------------------------------------------------------------------

  void SaveData();
  void LoadData();
  Json GetSaveDataToFirestore() const;
  void SetSaveDataFromFirestore(const Json& record);

 private:
  void PayMilestones() const;
  /// The player's event is the one that the tables tell of. The same one comes again in another year, and all
  /// of it begins anew then.
  bool HasBegun() const;

  /// The tables lack the event that is saved.
  bool isAsleep_ = false;
};

}  // namespace tansy

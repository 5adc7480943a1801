/*
 * Runs the dress-up event for the player: when it opens and closes, which tasks are open, the
 * coins, the milestone rewards and the gift offer. `GetIsOpenDressUPActive` drives it: it loads
 * the saved record, then closes a running event or starts one that is due. `Init_Active` joins the
 * record with the dictionaries of `DressUpActiveConfig`, which must have been filled by then.
 * Methods that change progress end in `SaveData`, which writes the whole state as one record.
 * While `isAsleep_` is set, the fields are empty and nothing is written, so that the stored record
 * survives.
 */
#include "game/events/dress_up/DressUpActiveManager.h"

#include <algorithm>
#include <utility>

#include "base/Members.h"
#include "base/Numbers.h"
#include "game/board/items/Wisher.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/events/dress_up/DressUpActiveConfig.h"
#include "game/events/dress_up/UIPanel_DressUpActiveTask.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskNeeds.h"
#include "sdk/foundation/core/ReadFromCloud.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::Timer::TimerSystem;

namespace {

using Config = DressUpActiveConfig;
using Type = DressUpActiveDefinition::DressUpActiveType;

constexpr const char* DataKey = "DressUpActiveManagerData";

// The part of the record that is also kept in the cloud. The defaults describe a player without an
// event; `LoadData` falls back on them while the event sleeps.
struct CloudRecord {
  bool isActive = false;
  std::string activeType = "none", preTaskComplete = "False";
  int32_t allCoin = 0, completeTaskCount = 0;
  std::vector<std::string> nowOpenTaskList;
  DateTime beginTime;
  MEMBERS(CloudRecord, isActive, activeType, preTaskComplete, allCoin, completeTaskCount,
          (nowOpenTaskList, InText), beginTime)
};
// Adds the gift offer, which stays on the device: `GetSaveDataToFirestore` writes only the
// `CloudRecord` part.
struct SavedEvent : CloudRecord {
  bool isOpenGift = false;
  DateTime giftEndTime;
  int32_t giftCount = -1;
  std::vector<int32_t> nowGiftTime;
  DERIVED_MEMBERS(SavedEvent, CloudRecord, isOpenGift, giftEndTime, giftCount, (nowGiftTime, InText))
};

// Reports how much the open tasks need of an item, so that the item can be marked on the board.
// The answer is 0 while the event is closed, and the same for all boards.
const AddWisher DressUpTasks({.turn = 20,
                              .mark = Consts::ItemState_Task,
                              .needs = [](const std::string& thing, const std::string& /*board*/) {
                                const DressUpActiveManager& event = DressUpActiveManager::Instance();
                                return event.IsActive ? NeededBy(event.NowOpenTask, thing) : 0;
                              }});

/// Returns the tasks with the key `group` in `DressUpActiveTaskDict`; null if there are none.
const std::vector<Config::TaskRef>* Tasks(const std::string& group) {
  const auto* const tasks = Config::DressUpActiveTaskDict->Find(group);
  return tasks && !tasks->empty() ? tasks : nullptr;
}
bool HasTables(Type type) { return Config::DressUpActiveDict->Has(EnumText(type)) && Tasks(EnumText(type)); }

// Returns the end of `tasks` if no task has this id, so compare the result with the end of the
// same list.
auto FindTask(const std::vector<Config::TaskRef>& tasks, const std::string& id) {
  return std::ranges::find_if(tasks, [&id](const auto& task) { return task->id == id; });
}

/// Returns how many of the `count` completed tasks belong to the current round of rewards. `round` is the
/// number of tasks in a round. If it is 0, there is only one round, and all tasks count.
int32_t DoneInLastRound(int32_t count, int32_t round) { return round == 0 ? count : count % round; }

}  // namespace

// --- Open and closed ------------------------------------------------------------------------

bool DressUpActiveManager::GetIsOpenDressUPActive() {
  // Load the saved event on the first call. Load it again while its tables are missing, because they may have
  // been read since.
  if (!std::exchange(isInit, true) || isAsleep_) Init_Active();
  if (isAsleep_) return false;
  const DateTime now = TimerSystem::ServerUtcNow();
  if (IsActive) {
    // An event that closes here can't be replaced in the same call, because the search for a new
    // event is in the other branch. The next call does that.
    IsActive = HasBegun() && now <= EndTime;
  } else {
    for (const auto& [name, event] : *Config::DressUpActiveDict) {
      // Both limits are exclusive. An event whose settings or tasks are missing is skipped too,
      // because it would fall asleep as soon as it was loaded again.
      if (event.OpenTime >= now || event.CloseTime <= now || !HasTables(event.Type)) continue;
      if (!GameManager::Instance()->User->IsFinished(event.UnlockTaskID)) continue;
      // `StartActive` saves the new event, and `Init_Active` then loads that record again and
      // fills `NowActive`, the tasks and the end times for its type. The order can't be swapped:
      // `Init_Active` would load the old record.
      StartActive(event.Type);
      Init_Active();
      break;
    }
  }
  SaveData();
  return IsActive;
}

bool DressUpActiveManager::ExChangeIsOpen() const {
  return HasBegun() && TimerSystem::ServerUtcNow() < EndEXchangeTime;
}

bool DressUpActiveManager::HasBegun() const { return BeginTime >= NowActive->OpenTime; }

// Refuses while the event sleeps, because a fresh start would replace progress that is only
// waiting for its tables. `PlayCloseUp` isn't saved, so it is lost when the game restarts.
bool DressUpActiveManager::StartActive(DressUpActiveType type) {
  if (isAsleep_) return false;
  ResetActive(type);
  BeginTime = TimerSystem::ServerUtcNow();
  PlayCloseUp = IsActive = true;
  SaveData();
  return true;
}

void DressUpActiveManager::CloseActive() {
  IsActive = false;
  SaveData();
}

void DressUpActiveManager::ResetActive(DressUpActiveType type) {
  AllCoin = CompeleteTaskCount = 0;
  ActiveType = type;
  NowOpenTask.clear();
  if (type == DressUpActiveType::christmas) {
    // The first task has a group of its own. If that group is missing, the task is looked up by
    // its id in all groups; if that fails as well, no task is opened.
    const auto* const first = Tasks(Christmas);
    if (const TaskRef task = first ? first->front() : GetTaskItem("2001")) NowOpenTask.push_back(task);
  }
  SaveData();
}

// The steps depend on each other: `LoadData` sets `ActiveType`, which selects the tables, and
// these supply `NowActive` with the closing time. An event that closes on January 6 at noon keeps
// its shop until January 7 at noon.
void DressUpActiveManager::Init_Active() {
  LoadData();
  InitAllTaskItemByActiveType();
  const auto* const tasks = Tasks(EnumText(ActiveType));
  AllTaskCount = tasks ? static_cast<int32_t>(tasks->size()) : 10;
  EndTime = NowActive->CloseTime;
  EndEXchangeTime = EndTime.AddDays(1);
}

void DressUpActiveManager::InitAllTaskItemByActiveType() {
  if (ActiveType == DressUpActiveType::none) return;
  const std::string type = EnumText(ActiveType);
  if (const auto* const tasks = Tasks(type))
    for (const TaskRef& task : *tasks) AllTaskDict->Set(task->id, task);
  if (const auto* const shop = Config::DressUpActiveShopDict->Find(type)) *AllShopItem = *shop;
  if (const auto* const event = Config::DressUpActiveDict->Find(type)) *NowActive = *event;
  // The first task is stored under `Christmas`, not under the event's name, so the loop above
  // doesn't reach that group.
  const auto* const first = Tasks(Christmas);
  preTask = first ? first->front() : nullptr;
}

// --- Offers ---------------------------------------------------------------------------------

bool DressUpActiveManager::HasGift() const {
  // The offer ends when its time is up or when no part has purchases left.
  return isOpenGift && TimerSystem::ServerUtcNow() < endGiftTime &&
         std::ranges::any_of(nowGiftTime, [](int32_t left) { return left > 0; });
}

bool DressUpActiveManager::ChickGift() {
  // `GetIsOpenDressUPActive` has to be asked first, because it loads the record on which the other
  // checks depend. The offer also continues on the extra day of the shop.
  if (!(GetIsOpenDressUPActive() || ExChangeIsOpen()) || !IsPreTaskComplete) return false;
  const DateTime now = TimerSystem::ServerUtcNow();
  // While an offer runs, no other pack can start, not even if all parts are used up.
  if (isOpenGift && now < endGiftTime) return HasGift();
  const auto& gifts = NowActive->gifts;
  // Takes the first pack whose period contains the current time. The period limits only the start:
  // an offer that begins an hour before `OpenmaxTime` still lasts its full three days.
  const auto next = std::ranges::find_if(gifts, [&now](const DressUpActiveDefinition::Gift& gift) {
    return gift.OpenminTime < now && now < gift.OpenmaxTime;
  });
  isOpenGift = next != gifts.end();
  giftCount = isOpenGift ? static_cast<int32_t>(next - gifts.begin()) : -1;
  if (isOpenGift) {
    nowgift = *next;
    endGiftTime = now.AddDays(3);
    nowGiftTime = {3, 3, 3};
  }
  SaveData();
  return isOpenGift;
}

void DressUpActiveManager::EnterActiveMergePage() const { AudioManager::PlayEffect(&AudioClipSO::Button); }

void DressUpActiveManager::ActiveCloseUpAndTutor() {
  PlayCloseUp = false;
  if (const Ref<CutsceneManager> scenes = CutsceneManager::Current();
      scenes && ActiveType == DressUpActiveType::christmas)
    scenes->Play("ChristmasCloseUp", CutsceneStartType::Event, false);
}

// --- Tasks ----------------------------------------------------------------------------------

std::string DressUpActiveManager::PayingBoard(const DressUpActiveTaskItem& task) const {
  const auto open = MergeLevelManager::Instance().CurrentMapData;
  const bool isFirst = preTask && preTask->id == task.id;
  return open && !isFirst ? open->LevelName : MergeLevelManager::MapName_Main;
}

DressUpActiveManager::TaskRef DressUpActiveManager::GetTaskItem(const std::string& taskId) const {
  // Searches the configuration instead of `AllTaskDict`, because `LoadData` and `ResetActive` need
  // tasks before that dictionary is filled for the event.
  for (const auto& [group, tasks] : *Config::DressUpActiveTaskDict)
    if (const auto task = FindTask(tasks, taskId); task != tasks.end()) return *task;
  return nullptr;
}

void DressUpActiveManager::CompeleteTask(TaskRef task) {
  // A null task is treated like one that isn't open, so both end at the next line.
  const auto open = task ? FindTask(NowOpenTask, task->id) : NowOpenTask.end();
  if (open == NowOpenTask.end()) return;
  NowOpenTask.erase(open);
  const bool isFirst = preTask && preTask->id == task->id;
  for (const std::string& id : task->NextID()) {
    const TaskRef* const next = AllTaskDict->Find(id);
    // Ids without a task are skipped, and so are tasks that are already open, because several
    // tasks may lead to the same one.
    if (!next || FindTask(NowOpenTask, id) != NowOpenTask.end()) continue;
    NowOpenTask.push_back(*next);
    // The tasks that follow the first one are opened without being queued for the animation.
    if (!isFirst) AddTaskList.push_back(*next);
  }
  if (isFirst)
    IsPreTaskComplete = true;
  else
    ++CompeleteTaskCount;
  // Saved before the icons are refreshed and rewards are paid, so that the completed task is on
  // record by then. The refresh must come after `IsPreTaskComplete` is set, because `IsReached`
  // depends on it.
  SaveData();
  if (isFirst)
    OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "RefreshEvent_ResetCheckActivityIcon");
  PayMilestones();
}

void DressUpActiveManager::PayMilestones() const {
  const int32_t round = NowActive->CountRate;
  const auto pay = [](const std::string& reward) {
    GameManager::Instance()->Give({.rewards = {{reward, 1}},
                                   .show = RewardShow::Flight,
                                   .from = UIPanel_DressUpActiveTask::PlaceOfRewards()});
  };
  // With a round of 10 and rewards at 5 and 10, task 5 pays the first reward (5 % 10 = 5), task 10
  // the second through the extra case, and task 15 the first again. With a round of 0 the extra
  // case can't apply. Nothing records what was paid, so a second call with the same count pays
  // again.
  for (const auto& [count, reward] : NowActive->TaskRateReward) {
    if (count == DoneInLastRound(CompeleteTaskCount, round)) pay(reward);
    // The last reward of a round is due when the round is complete, but the count within the round is then 0.
    if (count == round && CompeleteTaskCount != 0 && DoneInLastRound(CompeleteTaskCount, round) == 0)
      pay(reward);
  }
}

bool DressUpActiveManager::AddNowOpenTask(TaskRef item) {
  // A null task is refused as well, so callers can pass the result of `GetTaskItem` directly.
  if (!item || FindTask(NowOpenTask, item->id) != NowOpenTask.end()) return false;
  NowOpenTask.push_back(std::move(item));
  SaveData();
  return true;
}

std::vector<std::string> DressUpActiveManager::GetNowTaskList() const {
  std::vector<std::string> ids;
  for (const TaskRef& task : NowOpenTask) ids.push_back(task->id);
  return ids;
}

int32_t DressUpActiveManager::DoneInRound() const {
  return DoneInLastRound(CompeleteTaskCount, NowActive->CountRate);
}
float DressUpActiveManager::RoundShare() const {
  const int32_t round = NowActive->CountRate;
  // Without rounds the share is 0, which also avoids a division by zero. With a round of 10, 13
  // completed tasks give 0.3, and 20 give 0.
  return round == 0 ? 0 : static_cast<float>(DoneInRound()) / static_cast<float>(round);
}

// --- Coins ----------------------------------------------------------------------------------

std::string DressUpActiveManager::GetShopStage() const {
  // The first item that the player lacks decides, in the order of the table. The shop therefore
  // moves from area to area only if the table lists the items of each area together.
  const auto next = std::ranges::find_if(*AllShopItem, [](const ShopItemRef& item) {
    return !DressupSystem::Instance().ChickDressInSave(item->PrefabName);
  });
  return next == AllShopItem->end() ? "AllGet" : (*next)->AreaId;
}

bool DressUpActiveManager::CostCoin(int32_t cost) {
  // Having exactly the price is enough: 50 coins pay a cost of 50 and leave 0. If the coins don't
  // suffice, nothing changes and nothing is saved.
  if (AllCoin < cost) return false;
  AllCoin -= cost;
  SaveData();
  return true;
}

void DressUpActiveManager::AddCoin(int32_t num, const std::string& reason) {
  AllCoin += num;
  // Reported after the addition, so the last argument is the new balance: 20 coins on top of 30
  // report 20 and 50.
  AnalyticsUtil::earnVirtualCurrency("dress_up_coins", reason, num, AllCoin);
  SaveData();
}

// --- Saving ---------------------------------------------------------------------------------

void DressUpActiveManager::SaveData() {
  // `LoadData` has emptied the fields of a sleeping event. Writing them would erase the progress
  // that waits for the tables.
  if (isAsleep_) return;
  SavedEvent record;
  record.isActive = IsActive;
  record.activeType = EnumText(ActiveType);
  record.preTaskComplete = IsPreTaskComplete ? "True" : "False";
  record.allCoin = AllCoin;
  record.completeTaskCount = CompeleteTaskCount;
  // Only the ids are stored. `LoadData` finds the tasks again, so changes to a task in the tables
  // also reach saved games.
  record.nowOpenTaskList = GetNowTaskList();
  record.beginTime = BeginTime;
  record.isOpenGift = isOpenGift;
  record.giftEndTime = endGiftTime;
  record.giftCount = giftCount;
  record.nowGiftTime = nowGiftTime;
  SavedRecord::Save(DataKey, record);
}

void DressUpActiveManager::LoadData() {
  SavedEvent record;
  // Without a record, all fields keep their current values.
  if (!SavedRecord::Load(DataKey, record)) return;
  DressUpActiveType type = DressUpActiveType::none;
  // The event stays closed if its tables are missing or its type is unknown. An unknown type may have been
  // saved by a later version of the game.
  isAsleep_ = !TryParseEnum(record.activeType, type) || (type != DressUpActiveType::none && !HasTables(type));
  // Continues with an empty record, so that the event looks closed to all callers. The stored
  // record isn't touched.
  if (isAsleep_) {
    record = SavedEvent();
    type = DressUpActiveType::none;
  }
  IsActive = record.isActive;
  ActiveType = type;
  TryParseBool(record.preTaskComplete, IsPreTaskComplete);
  AllCoin = record.allCoin;
  CompeleteTaskCount = record.completeTaskCount;
  BeginTime = record.beginTime;
  NowOpenTask.clear();
  // Tasks that come from the record aren't new, so none of them is queued for the animation.
  AddTaskList.clear();
  // An id that is no longer in the tables is dropped, and the next save removes it from the record
  // too.
  for (const std::string& id : record.nowOpenTaskList)
    if (const TaskRef task = GetTaskItem(id)) NowOpenTask.push_back(task);
  isOpenGift = record.isOpenGift;
  endGiftTime = record.giftEndTime;
  giftCount = record.giftCount;
  nowGiftTime = record.nowGiftTime;
}

Json DressUpActiveManager::GetSaveDataToFirestore() const {
  // Read the saved record, because it is always up to date. This object may be empty: it isn't filled while
  // the tables of the saved event are missing.
  SavedEvent record;
  SavedRecord::Load(DataKey, record);
  return WriteRecord<CloudRecord>(record);
}

void DressUpActiveManager::SetSaveDataFromFirestore(const Json& record) {
  SavedEvent saved;
  // The local record is loaded first because the cloud supplies only the `CloudRecord` part; the
  // gift offer on this device is kept that way.
  SavedRecord::Load(DataKey, saved);
  Osprey::SaveData::ReadFromCloud<CloudRecord>(saved, record, "the dress-up event");
  // Must come before `Init_Active`, which reads the stored record. Setting `isInit` spares
  // `GetIsOpenDressUPActive` a second load.
  SavedRecord::Save(DataKey, saved);
  isInit = true;
  Init_Active();
  // If the first task is both completed and open in the record, replace it with the tasks that follow it.
  const auto first = preTask && IsPreTaskComplete ? FindTask(NowOpenTask, preTask->id) : NowOpenTask.end();
  if (first == NowOpenTask.end()) return;
  NowOpenTask.erase(first);
  // `AddNowOpenTask` skips ids without a task and tasks that are already open. It saves only when
  // it adds something, so the save below is needed to record the removal in the other cases.
  for (const std::string& id : preTask->NextID()) AddNowOpenTask(GetTaskItem(id));
  SaveData();
}

}  // namespace tansy

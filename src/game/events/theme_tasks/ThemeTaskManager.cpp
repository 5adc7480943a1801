/*
 * Runs one timed theme at a time, with its tasks, points, stage rewards and packs.
 * GetIsOpenThemeTask drives it: it loads the record, then updates or closes the running theme, or
 * starts one that is due. CompleteTask counts the points and puts follow-up tasks into
 * AddTaskList, where they wait to be shown. Changes go through SaveData, which writes nothing
 * while wakeTime_ is set, the sign that the tables of the saved theme are missing.
 */
#include "game/events/theme_tasks/ThemeTaskManager.h"

#include <algorithm>
#include <utility>

#include "base/Numbers.h"
#include "base/Utf.h"
#include "game/board/items/Wisher.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/economy/gifts/ActivePackageManager.h"
#include "game/events/activities/ActivityDefinition.h"
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/events/theme_tasks/ThemeTaskDefinition.h"
#include "game/events/theme_tasks/UI_ThemeTask_StageReward.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/TaskNeeds.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

constexpr const char* DataKey = "TTManagerDate";
constexpr const char* PackageKey = "ThemeTaskPackageIndex";
constexpr const char* RedPoint = "RefreshThemeTaskRedPoint";
constexpr auto Packs = ActivePackageManager::ActiveType::ThemeTask;

// Things are wanted only while a theme runs. This reads IsActive instead of calling
// GetIsOpenThemeTask, so that a mere question can't start or close a theme.
const AddWisher ThemeTasks({.turn = 40,
                            .mark = Consts::ItemState_ThemeTask,
                            .needs = [](const std::string& thing, const std::string& /*board*/) {
                              const ThemeTaskManager& event = ThemeTaskManager::Current();
                              return event.IsActive ? NeededBy(event.NowOpenThemeTask, thing) : 0;
                            }});

// Compares ids instead of pointers, because tasks loaded from the record are other objects than
// those read from the tables.
auto FindTask(const std::vector<ThemeTaskManager::TaskRef>& tasks, const std::string& id) {
  return std::ranges::find_if(tasks, [&id](const auto& task) { return task->id == id; });
}
bool Has(const std::vector<ThemeTaskManager::TaskRef>& tasks, const std::string& id) {
  return FindTask(tasks, id) != tasks.end();
}

// A theme can run only with settings for its variant and a task table that contains the first
// task. StartAct relies on this when it uses the result of Find without a null check.
bool HasTables(const std::string& theme, ThemeTaskConfig::ActType variant) {
  const ThemeTaskConfig& themes = ThemeTaskConfig::Current();
  const auto* const tasks = themes.TotalTTDefinitionDic.Find(theme);
  return themes.Find(theme, variant) && tasks && (*tasks)->items.Has(ThemeTaskManager::FirstTaskId);
}

// Gives an empty list if there are no theme activities, so callers can loop without a check.
ActivityDefinition::Activities Activities() {
  const auto* const all =
      ActivityDefinition::ActivityDefinitionsDictList->Find(ActivityDefinition::ActType::ThemeTask);
  return all ? *all : ActivityDefinition::Activities();
}

// An absent Unlock keeps the activity locked, while an empty one asks for no task at all.
bool IsUnlocked(const ActivityDefinition& activity) {
  return activity.Unlock &&
         (activity.Unlock->empty() || GameManager::Instance()->User->IsFinished(*activity.Unlock));
}

}  // namespace

// --- Open and closed ------------------------------------------------------------------------

bool ThemeTaskManager::GetIsOpenThemeTask() {
  Load();
  // When a theme closes here, the answer is false even if another one is due; that one can start
  // on the next call.
  return isOpen_ = IsActive ? UpdateOrClose() : StartIfDue();
}

bool ThemeTaskManager::UpdateOrClose() {
  // At FinishTime itself the theme is already over.
  if (FinishTime <= TimerSystem::ServerUtcNow()) return CloseAct(), false;
  OfferNextPacks();
  return true;
}

bool ThemeTaskManager::StartIfDue() {
  // While the tables of a saved theme are missing, no other theme starts before its end. If the
  // saved theme wasn't running, the time is DateTime::Min and holds nothing up.
  if (wakeTime_ && *wakeTime_ > TimerSystem::ServerUtcNow()) return false;
  for (const auto& activity : Activities()) {
    if (!activity->HasWindow() || !activity->IsWindowOpen() || !IsUnlocked(*activity)) continue;
    // Only the first theme in the table that is due can start. If it can't, the later ones wait as well.
    const bool isForDressUp = activity->ThemeTaskType == ThemeTaskConfig::ActType::exchange;
    return (!isForDressUp || DressUpActiveManager::Instance().IsReached()) &&
           StartAct(activity->Type, activity->ThemeTaskType);
  }
  return false;
}

bool ThemeTaskManager::StartAct(const std::string& theme, ThemeTaskConfig::ActType variant) {
  // A theme without a duration would end immediately and start again.
  if (!HasTables(theme, variant) || ThemeTaskConfig::Current().Find(theme, variant)->Timedef <= 0)
    return false;
  // Has to happen before ResetTask, because SaveData does nothing while this is set.
  wakeTime_.reset();
  // The order matters from here: Init_ThemeTask searches by this name and variant, and
  // GetFinishDate needs the duration that it copies.
  TTActName = theme;
  TTActType = variant;
  IsActive = true;
  Init_ThemeTask();
  FinishTime = GetFinishDate();
  // The first slot gets one day. Its packs go on offer in OfferNextPacks, when the open theme is
  // next updated.
  if (GiftIDListByIndex(0)) {
    NowPackageEndTime = TimerSystem::ServerUtcNow().AddDays(1);
    NowPackageIndex = 0;
  }
  // Comes last because it saves, and the record should hold all that was set above.
  ResetTask();
  return true;
}

void ThemeTaskManager::CloseAct() {
  // Clear this before ResetTask, which saves the closed state.
  IsActive = false;
  ActivePackageManager::Instance().RemoveActivePackage(Packs);
  ResetTask();
}

// Restores what the record doesn't hold: settings, tasks, their total of points and the packs. It
// therefore runs after a start as well as after loading. Whatever isn't found keeps its former
// value.
void ThemeTaskManager::Init_ThemeTask() {
  const ThemeTaskConfig& themes = ThemeTaskConfig::Current();
  if (const auto* const theme = themes.Find(TTActName, TTActType)) ThemeTask = *theme;
  if (const auto* const tasks = themes.TotalTTDefinitionDic.Find(TTActName)) {
    *AllOpenThemeTaskDic = (*tasks)->items;
    AllTaskPointCount = 0;
    // Counts every task of the table, open or not: three tasks of 10 points make 30.
    for (const auto& [id, task] : *AllOpenThemeTaskDic) AllTaskPointCount += task->getRate;
  }
  for (const auto& activity : Activities())
    if (activity->Type == TTActName && activity->ThemeTaskType == TTActType) {
      NowPackageStr = activity->Gift;
      break;
    }
}

DateTime ThemeTaskManager::GetFinishDate() const {
  // Valid only after Init_ThemeTask. A Timedef of 86400 ends the theme one day from now.
  return TimerSystem::ServerUtcNow().AddSeconds(ThemeTask.Timedef);
}

// --- Packs on offer -------------------------------------------------------------------------

void ThemeTaskManager::OfferNextPacks() {
  ActivePackageManager& packs = ActivePackageManager::Instance();
  const DateTime now = TimerSystem::ServerUtcNow();
  if (now <= NowPackageEndTime) {
    // Put up the current slot on each update, because the record holds only its number and end
    // time, not the packs.
    if (const auto ids = GiftIDListByIndex(NowPackageIndex)) packs.AddPackageByList(Packs, *ids);
    return;
  }
  // The old packs go even if no slot follows. In that case the index stays, so later updates end
  // here too.
  packs.RemoveActivePackage(Packs);
  const auto next = GiftIDListByIndex(NowPackageIndex + 1);
  if (!next) return;
  packs.AddPackageByList(Packs, *next);
  // The day counts from now and not from the old end. A player who returns after three days finds
  // slot 1 after slot 0, with a full day left, and skips none.
  NowPackageEndTime = now.AddDays(1);
  ++NowPackageIndex;
  SaveData();
}

// Returns nothing if the slot is out of range, empty or lists more than three packs. Parts that
// aren't numbers are left out, so 101;x;103 gives 101 and 103.
std::optional<std::vector<int32_t>> ThemeTaskManager::GiftIDListByIndex(int32_t slot) const {
  constexpr size_t MostPacks = 3;
  // A negative slot turns into a huge number, which the range test rejects as well.
  const auto place = static_cast<size_t>(slot);
  if (place >= NowPackageStr.size() || NowPackageStr[place].empty()) return {};
  const std::vector<std::string> texts = Split(NowPackageStr[place], ";");
  if (texts.size() > MostPacks) return {};
  std::vector<int32_t> ids;
  for (const std::string& text : texts)
    if (int32_t id = 0; TryParseInt32(text, id)) ids.push_back(id);
  return ids;
}

// --- Tasks ----------------------------------------------------------------------------------

bool ThemeTaskManager::HasAllFor(const ThemeTaskItem& task) {
  return std::ranges::all_of(NeedsOf(task.needItemList(), MergeLevelManager::MapName_Main), &TaskNeed::IsMet);
}

bool ThemeTaskManager::IsShowThemeTaskRedPoint() const {
  return std::ranges::any_of(NowOpenThemeTask, [](const TaskRef& task) {
    // HasAllFor is true for a task without needs, so leave such tasks out, or they would light the
    // red point by themselves.
    return !task->needItemList().empty() && HasAllFor(*task);
  });
}

// Runs at the start and at the end of a theme, so that no points or tasks carry over to the next.
void ThemeTaskManager::ResetTask() {
  NowOpenThemeTask.clear();
  AddTaskList.clear();
  CompeleteTaskPointCount = 0;
  if (const TaskRef* const first = AllOpenThemeTaskDic->Find(FirstTaskId)) NowOpenThemeTask.push_back(*first);
  SaveData();
}

bool ThemeTaskManager::AddNowOpenThemeTask(TaskRef task) {
  // A second call for the same id adds nothing and saves nothing.
  if (!task || Has(NowOpenThemeTask, task->id)) return false;
  NowOpenThemeTask.push_back(std::move(task));
  SaveData();
  return true;
}

void ThemeTaskManager::CompleteTask(TaskRef task) {
  const auto open = task ? FindTask(NowOpenThemeTask, task->id) : NowOpenThemeTask.end();
  // Null and tasks that aren't open end here, so completing a task twice counts once.
  if (open == NowOpenThemeTask.end()) return;
  NowOpenThemeTask.erase(open);
  // The parameter shares ownership of the task, which therefore survives the erase above.
  for (const std::string& id : task->NextId) {
    const TaskRef* const next = AllOpenThemeTaskDic->Find(id);
    // Two tasks may name the same follow-up, which must wait only once. Ids that the table lacks
    // are skipped.
    if (next && !Has(NowOpenThemeTask, id) && !Has(AddTaskList, id)) AddTaskList.push_back(*next);
  }
  CompeleteTaskPointCount += task->getRate;
  SaveData();
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", RedPoint);
  PayStage();
}

void ThemeTaskManager::PayStage() {
  // A stage pays when the points equal its rate exactly, so further tasks don't pay it again. With
  // rates of 20 and 50 and tasks of 10 points, the second task pays stage 0, the third nothing and
  // the fifth stage 1.
  const auto stage = static_cast<size_t>(std::ranges::find(ThemeTask.rate, CompeleteTaskPointCount) -
                                         ThemeTask.rate.begin());
  // Without a match the index equals the number of rates. There may be fewer rewards than rates,
  // so test both; the counts are as many as the rewards.
  if (stage >= ThemeTask.rate.size() || stage >= ThemeTask.rateReward.size()) return;
  GameManager::Instance()->Give(
      {.rewards = {{ThemeTask.rateReward[stage], ThemeTask.rateRewardCount[stage], ""}},
       .show = RewardShow::Flight,
       .from = UI_ThemeTask_StageReward::PlaceOf(StageRewardList, stage)});
}

// --- Saving ---------------------------------------------------------------------------------

void ThemeTaskManager::Load() {
  // Load the saved event on the first call. Load it again while its tables are missing, because they may have
  // been read since.
  if (!std::exchange(isLoaded_, true) || wakeTime_) LoadLocalInf();
}

// Replaces the state with the saved record, then has Init_ThemeTask add what comes from the
// tables.
void ThemeTaskManager::LoadLocalInf() {
  TTManagerData record;
  SavedRecord::Load(DataKey, record);
  wakeTime_.reset();
  if (!record.NowActName.empty() && !HasTables(record.NowActName, record.NowActType)) {
    // Remember when the saved theme ends and go on with an empty state. The stored record stays
    // untouched, because SaveData at the end now returns early.
    wakeTime_ = record.NowIsAct ? record.NowActFinishTime : DateTime::Min;
    record = TTManagerData();
  }
  // Later code reads the id of each open task without a null check.
  std::erase(record.NowThemeTask, nullptr);
  NowOpenThemeTask = std::move(record.NowThemeTask);
  // Tasks that were waiting here have been saved among the open ones.
  AddTaskList.clear();
  CompeleteTaskPointCount = record.CompTaskPointCount;
  TTActName = record.NowActName;
  TTActType = record.NowActType;
  IsActive = record.NowIsAct;
  FinishTime = record.NowActFinishTime;
  NowPackageEndTime = record.NowGiftEndTime;
  NowPackageIndex = SaveUtils::GetInt(PackageKey);
  Init_ThemeTask();
  SaveData();
}

void ThemeTaskManager::SaveData() {
  // The fields are blank while the tables are missing, and saving them would wipe out the stored
  // theme.
  if (wakeTime_) return;
  TTManagerData record{NowOpenThemeTask, CompeleteTaskPointCount, TTActName, TTActType, IsActive,
                       FinishTime,       NowPackageEndTime};
  // Also save the new tasks as open, in case the game ends before the panel has shown them.
  record.NowThemeTask.insert(record.NowThemeTask.end(), AddTaskList.begin(), AddTaskList.end());
  SavedRecord::Save(DataKey, record);
  SaveUtils::SetInt(PackageKey, NowPackageIndex);
}

std::string ThemeTaskManager::GetSaveDataToFirestore() {
  // If nothing is saved yet, `Load` saves an empty record. An empty string would be ignored when the player's
  // progress is restored from the cloud.
  Load();
  // Return the saved string, which is always up to date. The fields of this object are empty while the tables
  // of the saved event are missing.
  return SaveUtils::GetString(DataKey);
}

void ThemeTaskManager::SetSaveDataFromFirestore(const std::string& record) {
  try {
    // The result isn't used: this only tests the text, so that an unreadable one leaves the local
    // record as it is.
    ReadRecord<TTManagerData>(Json::Parse(record));
  } catch (const Error&) {
    return;
  }
  // Store the text first, because LoadLocalInf reads it from there.
  SaveUtils::SetString(DataKey, record);
  // Remove the packs that are on offer, because they belong to the theme that was replaced.
  ActivePackageManager::Instance().RemoveActivePackage(Packs);
  // Keeps the next Load from reading the same record a second time.
  isLoaded_ = true;
  LoadLocalInf();
}

}  // namespace tansy

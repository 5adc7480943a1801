/*
 * Keeps a player's progress in memory and moves looks and tasks to and from a JSON document.
 * `Reset` creates a task for each row of the table, and `DeserializeFromJson` then lays the saved
 * values over them, so a load has to follow a reset. Questions about tasks end in `GetTaskInfo`,
 * and those about looks in `GetSkinStatus`, which creates missing entries. The data models are
 * created on first use and share the resets. Changes of cash, stars and sound settings reach the
 * screens only for the current user.
 */
#include "game/story/user/UserModel.h"

#include <algorithm>

#include "base/Guard.h"
#include "base/Log.h"
#include "base/Random.h"
#include "game/map/areas/MapArea.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/story/characters/CharacterInfoUserModel.h"
#include "game/story/cutscenes/BuiltLooks.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/talk/Closeup.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/tutorials/Tutorial.h"
#include "game/story/tutorials/TutorialManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "toolkit/binding/ModelBinder.h"
#include "toolkit/utils/StringUtil.h"
#include "toolkit/utils/TimeUtil.h"

namespace tansy {

using osprey::game::TaskInfo;
using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;

std::shared_ptr<UserModel> UserModel::Create(bool currUser, const CustomJSONObject& json) {
  const auto user = std::make_shared<UserModel>(currUser);
  // Without the reset, there would be no tasks yet, and each saved task would be put aside as
  // unknown.
  user->Reset();
  user->DeserializeFromJson(json);
  user->InstallTime = TimeUtil::GetUTCTimestamp(true);
  return user;
}

void UserModel::Reset() {
  syncIsDirty = false;
  last_Task_Id.clear();
  static_cast<UserNotes&>(*this) = {};
  _devId.clear();
  _fbId.clear();
  // This object and the stars are created once and survive later resets; only their contents are
  // cleared.
  if (!_taskLastAndNewState) _taskLastAndNewState = std::make_unique<TaskLastAndNewState>(this);
  _tasks.Clear();
  unknownTasks_.Clear();
  for (const auto& [id, item] : TaskConfig::Current().items)
    _tasks.Set(id, std::make_shared<TaskInfo>(this, id));
  // Opening a task reads other tasks, so all of them have to exist first.
  for (const auto& [id, task] : _tasks) task->AmendmentActiveStatus(true);
  _skins.Clear();
  _skinGroups.Clear();
  if (_currUser) _avatarId = Random::Int(1, 15);
  if (!_starInfo) _starInfo = std::make_unique<StarInfo>(this);
  _starInfo->Reset();
  // The reset before this is silent. Setting 0 again is what updates the star counters on the
  // screen.
  _starInfo->SetBase(0);
  // Subtracting the whole amount gives 0 and, unlike a plain assignment, also notifies the
  // screens.
  AddCash(-_cash);
  SetMusicEnabled(true);
  SetSoundEnabled(true);
  ResetDataModels();
  if (!_currUser) return;
  _taskLastAndNewState->Reset();
  ModelBinder::OnPropChanged(ModelPropKey::UserTask, "");
}

// Reads the looks first, then the tasks, and then brings the tasks in line with each other. Each
// entry is read under its own guard, so a damaged one is noted and the others are still read. If
// the document isn't a dictionary, nothing changes.
void UserModel::DeserializeFromJson(const CustomJSONObject& json) {
  if (!json.isDict()) return;
  std::set<std::string> read;
  std::string damaged;
  for (const auto& [id, value] : json["skins"].Entries()) {
    const auto skin = GetSkinStatus(id);
    if (RunGuarded("The saved look of " + id, [&skin, &value] { skin->DeserializeFromJson(value); }))
      read.insert(id);
    else
      damaged += " " + id;
  }
  // Looks that are missing in the document or could not be read go back to their initial state, so
  // no value from before the load or from a half-read entry remains.
  for (const auto& [id, skin] : _skins)
    if (!read.contains(id)) skin->Reset();

  const CustomJSONObject tasks = json["tasks"];
  for (const auto& [id, value] : tasks.Entries()) {
    const auto* const task = _tasks.Find(id);
    if (!task)
      unknownTasks_.Set(id, value);
    else if (!RunGuarded("The saved task " + id, [task, &value] { (*task)->DeserializeFromJson(value); }))
      damaged += " " + id;
  }
  // The next save will leave out the entries that could not be read, so keep a copy of the whole saved text.
  if (_currUser && !damaged.empty()) SavedRecord::SetAside(Consts::SaveKey_Area_Info, damaged);
  // A document without tasks ends here. The tasks keep the state that they had before the call,
  // which after `Reset` is that of a new game.
  if (!tasks.isDict() || tasks.count() == 0) return;
  // Whether a task is open depends on other tasks, so check this only after all saved states have
  // been read.
  for (const auto& [id, item] : TaskConfig::Current().items) GetTaskInfo(id)->AmendmentActiveStatus(true);
  if (!_currUser) return;
  // `MergeData` can still finish tasks, so it has to run before the characters are unlocked.
  MergeData(this);
  if (const auto characters = GetDataModel<CharacterInfoUserModel>()) {
    characters->UnlockOfFinishedTasks();
    characters->UnlockOfEvents(false);
  }
}

CustomJSONObject UserModel::SerializeToJson(UserDataSerializeType /*type*/) const {
  CustomJSONObject skins = CustomJSONObject::CreateDict();
  for (const auto& [id, skin] : _skins) skins.Add(id, skin->SerializeToJson());
  CustomJSONObject tasks = CustomJSONObject::CreateDict();
  // Tasks that aren't open yet are left out. A load finds no entry for them, and they stay as
  // `Reset` made them.
  for (const auto& [id, task] : _tasks)
    if (task->Status() != TaskStatus::Unactive) tasks.Add(id, task->SerializeToJson());
  // Also save the tasks that were read from the saved game of another version, but are missing in this
  // version's table.
  for (const auto& [id, task] : unknownTasks_) tasks.Add(id, task);
  CustomJSONObject json = CustomJSONObject::CreateDict();
  json.Add("skins", skins);
  json.Add("tasks", tasks);
  return json;
}

CustomJSONObject UserModel::LoadSavedDocument() {
  const std::string saved = SaveUtils::GetString(Consts::SaveKey_Area_Info);
  // No saved text is the normal case of a new game, so nothing is set aside. A text that isn't a
  // dictionary is kept as a copy, and the caller gets an empty value in both cases.
  if (saved.empty()) return {};
  const CustomJSONObject document = StringUtil::DeserializeFromStringToZellJson(saved);
  if (document.isDict()) return document;
  SavedRecord::SetAside(Consts::SaveKey_Area_Info, " it is no document");
  return {};
}

void UserModel::RefreshByLocalData() {
  // Read the text before anything is stopped, because the next step can overwrite it.
  const std::string saved = SaveUtils::GetString(Consts::SaveKey_Area_Info);
  if (const Ref<CutsceneManager> scenes = CutsceneManager::Current()) {
    scenes->StopAllCutScene();
    // Stopping a cut scene saves the old progress, which is still in memory, over the restored game. Write
    // the restored game again.
    SaveUtils::SetString(Consts::SaveKey_Area_Info, saved);
  }
  if (const Ref<Closeup> dialogue = Closeup::Current()) dialogue->Close();
  // End a running tutorial: in the restored game, the object that it points at may be a ruin again.
  if (const Ref<TutorialManager> guide = TutorialManager::Current(); guide && guide->Tutorial())
    guide->Tutorial()->Stop();
  // Clear the old progress first. Loading touches only the tasks named in the document, so the
  // others would keep their old state.
  Reset();
  DeserializeFromJson(LoadSavedDocument());
  if (const Ref<MapManager> map = MapManager::Current()) {
    BuiltLooks::Recover();
    map->UpdateViews();
  }
}

// Closes gaps in groups of tasks: if a later task of a group is finished, the earlier ones have to
// be finished too. Groups whose first task isn't finished are left alone.
void UserModel::MergeData(UserModel* user) {
  if (!user) return Log::Error("[TaskUpdateShow][MergeData] user is null");
  const TaskConfig& table = TaskConfig::Current();
  for (const auto& [head, item] : table.items) {
    if (!table.IsGroupFirst(head) || !user->IsFinished(head)) continue;
    const TaskIds group = table.GetGroups(head);
    bool isFinished = false;
    // Walk from the last task to the first. With the tasks A, B, C and D, of which A and C are
    // finished, D stays as it is, C sets the flag, and B is then set to finished.
    for (auto id = group.rbegin(); id != group.rend(); ++id) {
      if (isFinished) user->GetTaskInfo(*id)->SetStatus(TaskStatus::Finish, false);
      isFinished = isFinished || user->IsFinished(*id);
    }
  }
}

// --- Tasks --------------------------------------------------------------------------------------

std::shared_ptr<TaskInfo> UserModel::GetTaskInfo(const std::string& id) {
  // Never returns null. For an id that isn't in the table, the caller gets a new task that isn't
  // stored in `_tasks`, so changes to it are neither found by the next call nor saved.
  const auto* const task = _tasks.Find(id);
  return task ? *task : std::make_shared<TaskInfo>(this, id);
}

// An empty id means that there is no condition, so it counts as fulfilled here, whereas
// `IsFinished` returns false for it.
bool UserModel::IsActive(const std::string& taskId) { return taskId.empty() || IsFinished(taskId); }
bool UserModel::IsFinished(const std::string& taskId) {
  return !taskId.empty() && GetTaskInfo(taskId)->Status() == TaskStatus::Finish;
}
// An empty list is fulfilled, but an empty id inside the list is not, because this asks
// `IsFinished` directly.
bool UserModel::IsActive(const TaskIds& taskIds) {
  return std::all_of(taskIds.begin(), taskIds.end(),
                     [this](const std::string& id) { return IsFinished(id); });
}

// The index has to be within the list; it isn't checked here.
bool UserModel::HasBegun(const TaskIds& startTasks, size_t index) { return IsActive(startTasks[index]); }
// Without an end task at this index, the period stays open forever.
bool UserModel::HasEnded(const TaskIds& endTasks, size_t index) {
  return index < endTasks.size() && IsFinished(endTasks[index]);
}

// Start and end tasks with the same index form a period, and the first open one wins. With the
// starts A, B and the end C, finishing A gives 0, then finishing C gives -1, and finishing B gives
// 1, which has no end.
int UserModel::GetActiveIndex(const TaskIds& startTasks, const TaskIds& endTasks) {
  for (size_t i = 0; i < startTasks.size(); ++i)
    if (HasBegun(startTasks, i) && !HasEnded(endTasks, i)) return static_cast<int>(i);
  return -1;
}
// Without start tasks the result is true, even if there are end tasks, although `GetActiveIndex`
// returns -1 for such lists.
bool UserModel::IsActive(const TaskIds& startTasks, const TaskIds& endTasks) {
  return startTasks.empty() || GetActiveIndex(startTasks, endTasks) >= 0;
}

UserModel::TaskIds UserModel::GetTasks(TaskStatus status) { return GetTasksByLevelName("", {status}); }

UserModel::TaskIds UserModel::GetTasksByLevelName(const std::string& levelName,
                                                  const std::set<TaskStatus>& statuses) {
  TaskIds found;
  const Ref<MapManager> map = MapManager::Current();
  // Whether an area is open is known only from the map, so without a map the result is empty.
  if (!map) return found;
  const TaskConfig& table = TaskConfig::Current();
  for (const auto& [areaId, taskIds] : table.tasksOfOneMapDic) {
    const Ref<MapArea>* const area = map->mapArea.Find(areaId);
    if (!area || !*area) continue;
    // In a closed area, all tasks count as `Unactive`, whatever their own status and level. They
    // are returned only if that status is asked for by name, not for an empty set of statuses.
    if (!(*area)->IsActive()) {
      if (statuses.contains(TaskStatus::Unactive)) found.insert(found.end(), taskIds.begin(), taskIds.end());
      continue;
    }
    for (const std::string& id : taskIds) {
      const TaskConfig::TaskRef item = table.GetItem(id);
      if (item && (levelName.empty() || item->levelName == levelName) &&
          (statuses.empty() || statuses.contains(GetTaskInfo(id)->Status())))
        found.push_back(id);
    }
  }
  return found;
}

// Needs no map and doesn't check whether the area is open. An empty set of statuses accepts every
// status.
UserModel::TaskIds UserModel::GetTasks(const std::string& areaId, const std::set<TaskStatus>& statuses) {
  TaskIds found;
  const TaskConfig& table = TaskConfig::Current();
  const TaskIds* const taskIds = table.tasksOfOneMapDic.Find(areaId);
  if (!taskIds) return found;
  std::copy_if(taskIds->begin(), taskIds->end(), std::back_inserter(found), [&](const std::string& id) {
    return table.GetItem(id) && (statuses.empty() || statuses.contains(GetTaskInfo(id)->Status()));
  });
  return found;
}

// --- Looks --------------------------------------------------------------------------------------

std::shared_ptr<SkinStatus> UserModel::GetSkinStatus(const std::string& id) {
  // Even a mere question adds an entry to `_skins`, which is then saved. Don't call this for a new
  // id while looping over `_skins`.
  std::shared_ptr<SkinStatus>& skin = _skins[id];
  if (!skin) skin = std::make_shared<SkinStatus>(this, id);
  return skin;
}

std::shared_ptr<SkinGroupStatus> UserModel::GetSkinGroupStatus(const std::string& groupId) {
  // Unlike `GetSkinStatus`, this can return null: for an empty id and for a group that the table
  // doesn't list.
  if (groupId.empty() || !SkinConfig::Current().GetGroupItems(groupId)) return nullptr;
  std::shared_ptr<SkinGroupStatus>& group = _skinGroups[groupId];
  if (!group) group = std::make_shared<SkinGroupStatus>(this, groupId);
  return group;
}

bool UserModel::IsLockSkin(const std::string& id, int index) {
  // An item is free if either the look itself or its group has unlocked it. A look without a group
  // depends on its own status alone.
  if (GetSkinStatus(id)->UnlockSkins().contains(index)) return false;
  const auto group = GetSkinGroupStatus(SkinConfig::Current().GetGroupIdBySkinId(id));
  return !group || !group->UnlockSkins().contains(index);
}

std::vector<SkinConfig::ItemRef> UserModel::GetUnlockSkins(const std::string& id) {
  std::vector<SkinConfig::ItemRef> items = SkinConfig::Current().GetItems(id);
  std::erase_if(items, [&](const SkinConfig::ItemRef& item) { return IsLockSkin(id, item->index); });
  return items;
}

void UserModel::GetSkin(const std::string& key, TrackGotSource trackSource, bool newSkin) {
  std::string id;
  int32_t index = 0;
  SkinItem::GetItemKeyByKey(key, id, index);
  GetSkinStatus(id)->GotSkin(index, trackSource, newSkin);
}

// --- Maps, sounds and counters --------------------------------------------------------------------

void UserModel::SetCurrentMap(MapType map) {
  _currentMap = map;
  // `_lastMap` skips the beach party, so during the party it still tells which map came before.
  if (map != MapType::BeachParty) _lastMap = map;
  ModelBinder::OnPropChanged(ModelPropKey::CurrentMap, map);
}

void UserModel::AddCash(int num) {
  // Cash never drops below 0: with 50, adding -80 leaves 0, and the missing 30 are forgotten.
  _cash = std::max(0, _cash + num);
  if (!_currUser) return;
  ModelBinder::OnPropChanged(ModelPropKey::UserCash, _cash);
  syncIsDirty = true;
}

void UserModel::SetMusicEnabled(bool on) {
  // `std::exchange` stores the new value and returns the old one, so the screens hear only about
  // real changes.
  if (std::exchange(_musicEnabled, on) != on && _currUser)
    ModelBinder::OnPropChanged(ModelPropKey::UserMusic, on);
}
void UserModel::SetSoundEnabled(bool on) {
  if (std::exchange(_soundEnabled, on) != on && _currUser)
    ModelBinder::OnPropChanged(ModelPropKey::UserSound, on);
}

void StarInfo::NotifyChange() const {
  if (_user && _user->IsCurrUser()) ModelBinder::OnPropChanged(ModelPropKey::UserStar, nullptr);
}
void StarInfo::SetBase(int value) {
  _base = std::max(0, value);
  NotifyChange();
}
void StarInfo::SetGiftIndex(int value) {
  _giftIndex = value;
  NotifyChange();
}
void StarInfo::SetReduceCount(int value) {
  _reduceCount = value;
  NotifyChange();
}
void StarInfo::AddStar(int num) {
  // `SetBase` limits the sum, so taking 5 from 3 stars leaves 0.
  SetBase(_base + num);
  if (_user && _user->IsCurrUser()) _user->syncIsDirty = true;
}

CustomJSONObject StarInfo::SerializeToJson() const {
  CustomJSONObject json = CustomJSONObject::CreateDict();
  json.Add("base", _base);
  json.Add("starSpent", _starSpent);
  json.Add("giftIndex", _giftIndex);
  json.Add("reduceCount", _reduceCount);
  return json;
}
void StarInfo::DeserializeFromJson(const CustomJSONObject& json) {
  SetBase(json.GetInt("base"));
  // Keep the larger number: with 10 spent in memory and 7 in the document, 10 remains. The two
  // values below keep their present number if the document lacks them.
  _starSpent = std::max(_starSpent, json.GetInt("starSpent"));
  SetGiftIndex(json.GetInt("giftIndex", _giftIndex));
  SetReduceCount(json.GetInt("reduceCount", _reduceCount));
}

// --- Data models ------------------------------------------------------------------------------------

void UserModel::Init() {
  // Creates the models once. Methods that loop over them call this first, so no separate setup
  // step is needed.
  if (!_dataModels.empty()) return;
  for (const auto& make : ReflectionUtils::GetTypesByInterface<IDataModel>()) {
    _dataModels.push_back(make());
    _dataModels.back()->SetUserModel(this);
  }
  // Resets, saves and loads follow this order, so a model that relies on another needs a higher
  // number. Models with equal priority keep the order of their registration.
  std::stable_sort(_dataModels.begin(), _dataModels.end(),
                   [](const auto& a, const auto& b) { return a->GetPriority() < b->GetPriority(); });
}

void UserModel::ResetDataModels() {
  Init();
  for (const auto& model : _dataModels) model->Reset();
}
void UserModel::ChangeDataModelsUID() {
  Init();
  for (const auto& model : _dataModels) model->ChangeUID();
}

}  // namespace tansy

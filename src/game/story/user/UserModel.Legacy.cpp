// The parts of UserModel that come from an earlier game.

#include "game/story/user/UserModel.h"

#include <algorithm>
#include <cmath>

#include "base/Format.h"
#include "base/Random.h"
#include "engine/core/App.h"
#include "engine/core/Clock.h"
#include "engine/files/Prefs.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/tasks/TaskConfig.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/utils/TimeUtil.h"

namespace tansy {

namespace {

constexpr const char* UniqueIdKey = "PlayUID";

// Writes the number with capital digits: 255 becomes "ff" and then "FF". The characters 0 to 9
// come before 'a', so they pass unchanged.
std::string Hexadecimal(int64_t number) {
  std::string text = Format("{0:x1}", number);
  std::ranges::transform(text, text.begin(),
                         [](char c) { return c >= 'a' ? static_cast<char>(c - 'a' + 'A') : c; });
  return text;
}

}  // namespace

// The id is put together once and stored immediately, so later calls return the same text instead
// of building a new one from the clock.
std::string UserModel::GetUniqueID() {
  if (Prefs::Has(UniqueIdKey)) return Prefs::GetText(UniqueIdKey);
  constexpr int64_t EightHours = 8 * 3600;
  const std::string id = App::SystemLanguage() + "-" + App::Platform() + "-" +
                         Hexadecimal(TimeUtil::GetUTCTimestamp(true) - EightHours) + "-" +
                         Hexadecimal(std::llround(Clock::Time() * 1'000'000)) + "-" +
                         Hexadecimal(Random::Int(0, 999'999'999));
  Prefs::SetText(UniqueIdKey, id);
  Prefs::Flush();
  return id;
}

void UserModel::devId(const std::string& id) {
  _devId = id;
  if (!_currUser) return;
  // Switch the state that belongs to the account before sending the event, so that listeners find
  // it already changed.
  ChangeUID();
  Osprey::EventManager::EventManager::ExecuteEvent(DEVIDChangeEvent, id);
}

void UserModel::fbId(const std::string& id) {
  _fbId = id;
  if (!_currUser) return;
  got1stConnGiftServer = Got1stConnGiftState::Unknow;
  GameManager::Instance()->MarkUserDataSyncIsDirty();
  ChangeUID();
}

void UserModel::ChangeUID() {
  ForgetVisits();
  _taskLastAndNewState->Reset();
  ChangeDataModelsUID();
}

// Collects the looks whose current item the given user still has locked. On the way, a current
// item that the table doesn't list is replaced by the first one listed.
void UserModel::UpdateNoticeSkin(UserModel& user) {
  _noticeSkinIds.clear();
  const SkinConfig& table = SkinConfig::Current();
  for (const auto& [id, skin] : _skins) {
    const std::vector<SkinConfig::ItemRef> items = table.GetItems(id);
    if (!items.empty() && !table.GetItem(id, skin->CurrSkin())) skin->SetCurrSkin(items.front()->index);
    // `Has` comes before `IsLockSkin`, which would otherwise add a status for a look that the user
    // doesn't have.
    if (table.IsActive(id, user) && user._skins.Has(id) && user.IsLockSkin(id, skin->CurrSkin()))
      _noticeSkinIds.insert(id);
  }
}

// Doesn't pair the lists by index: every start task has to be done, and a single finished end task
// makes the result false. Two empty lists give true.
bool UserModel::IsAllActive(const TaskIds& startTasks, const TaskIds& endTasks) {
  return std::all_of(startTasks.begin(), startTasks.end(),
                     [this](const std::string& id) { return IsActive(id); }) &&
         std::none_of(endTasks.begin(), endTasks.end(),
                      [this](const std::string& id) { return IsFinished(id); });
}

// Answers for the player that `GameManager` holds. An unknown area or a missing player counts as
// not finished.
bool UserModel::GetAreaIsFnished(const std::string& areaId) {
  const TaskIds* const taskIds = TaskConfig::Current().tasksOfOneMapDic.Find(areaId);
  const std::shared_ptr<UserModel> player = GameManager::Instance()->User;
  return taskIds && player && player->IsActive(*taskIds);
}

MapType UserModel::CurrentTopMap() {
  return IsFinished("T_AtticSailToIsland") ? MapType::Island : MapType::House;
}

void UserModel::SerializeDataModels(CustomJSONObject& json, UserDataSerializeType type) {
  if (!json.isDict()) return;
  Init();
  for (const auto& model : _dataModels) {
    if (!json[model->GetMainKey()].isNull()) return;
    if (const CustomJSONObject data = model->SerializeToJson(type)) json.Add(model->GetMainKey(), data);
  }
}
// The models are read in the order of their priority. One without saved data isn't called and
// keeps its present values.
void UserModel::DeserializeDataModels(const CustomJSONObject& json, UserDataDeserializeType type) {
  if (!json.isDict()) return;
  Init();
  for (const auto& model : _dataModels)
    if (const CustomJSONObject data = json[model->GetMainKey()]) model->DeserializeFromJson(data, type);
}

}  // namespace tansy

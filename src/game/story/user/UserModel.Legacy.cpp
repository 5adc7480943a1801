// What an earlier game knew of its players and their devices.

#include "game/story/user/UserModel.h"

#include <algorithm>
#include <cmath>

#include "base/Format.h"
#include "base/Random.h"
#include "engine/core/App.h"
#include "engine/core/Clock.h"
#include "engine/files/Prefs.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/utils/TimeUtil.h"

namespace tansy {

namespace {

constexpr const char* UniqueIdKey = "PlayUID";

std::string Hexadecimal(int64_t number) {
  std::string text = Format("{0:x1}", number);
  std::ranges::transform(text, text.begin(),
                         [](char c) { return c >= 'a' ? static_cast<char>(c - 'a' + 'A') : c; });
  return text;
}

}  // namespace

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

void UserModel::UpdateNoticeSkin(UserModel& user) {
  _noticeSkinIds.clear();
  const SkinConfig& table = SkinConfig::Current();
  for (const auto& [id, skin] : _skins) {
    const std::vector<SkinConfig::ItemRef> items = table.GetItems(id);
    if (!items.empty() && !table.GetItem(id, skin->CurrSkin())) skin->SetCurrSkin(items.front()->index);
    if (table.IsActive(id, user) && user._skins.Has(id) && user.IsLockSkin(id, skin->CurrSkin()))
      _noticeSkinIds.insert(id);
  }
}

}  // namespace tansy

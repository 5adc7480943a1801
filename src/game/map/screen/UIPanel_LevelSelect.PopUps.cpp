// Opens panels automatically, such as offers: when the game has started, and when the player comes to the
// town for the first time after reaching a new level.

#include "game/map/screen/UIPanel_LevelSelect.h"

#include <algorithm>
#include <utility>

#include "base/Guard.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/tools/ExtensionTool.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

constexpr const char* TodayDate = "AutoShowPackTodayDate";
constexpr const char* TodayData = "AutoShowPackTodayData";

}  // namespace

void UIPanel_LevelSelect::OnLevelUp(int32_t /*level*/) {
  // The new level may unlock buttons. Show them now, even during a tutorial.
  RefreshGiftIcon();
  // Offers open automatically after a new level. Wait for the next visit to the town, because the player sees
  // the celebration of the level now.
  hasNewLevel_ = true;
}

void UIPanel_LevelSelect::BeginVisit() {
  hasOffered_ = false;
  if (hasNewLevel_) OfferWhenFree();
}

void UIPanel_LevelSelect::OfferWhenFree() {
  if (std::exchange(looksForOffer_, true)) return;
  CallLater(0.2f, [this] {
    looksForOffer_ = false;
    // Don't request a panel before it can open. It would wait in the queue, and might then open over the
    // board instead of the town.
    if (!IsTownFree() || !UISystem::Instance().IsScreenFree()) return OfferWhenFree();
    if (std::exchange(hasNewLevel_, false)) CheckAutoShowPackToday();
  });
}

void UIPanel_LevelSelect::CheckAutoShowPackToday() {
  if (hasOffered_ || UI_TutorManager::IsTutoring() ||
      !SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2))
    return;
  // If the player is shown a new or finished area in this visit, open no offer. Try again in the next visit.
  if (HasAreaNews()) {
    hasNewLevel_ = true;
    return RefreshGiftIcon();
  }
  // Load the record of today's offers once, and again when a new day begins during the game.
  if (!std::exchange(loadAutoShowPackData, true) ||
      !ExtensionTool::IsDateToday(autoShowPackDate, TimerSystem::UtcNow()))
    LoadAutoShowPackData();
  CheckActivityOpen();
}

void UIPanel_LevelSelect::RefreshGiftIcon() {
  if (const Ref<GameManager> game = GameManager::Instance(); game && game->User) entries_.Update();
}

void UIPanel_LevelSelect::CheckActivityOpen() {
  RefreshGiftIcon();
  for (const PopUp& one : AddPopUp::All())
    if (TryShow(one)) return;
}

bool UIPanel_LevelSelect::TryShow(const PopUp& one) {
  bool isShown = false;
  RunGuarded("An offer", [&] {
    if (!MayShow(one) || !one.isDue()) return;
    if (one.often == PopUp::Often::OnceADay) {
      autoShowPackTodayData.push_back(one.name);
      SavedRecord::Save(TodayData, autoShowPackTodayData);
    }
    one.show();
    hasOffered_ = isShown = true;
  });
  return isShown;
}

void UIPanel_LevelSelect::LoadAutoShowPackData() {
  const DateTime now = TimerSystem::UtcNow();
  autoShowPackDate = DateTime::FromUnixMilliseconds(SaveUtils::GetLong(TodayDate));
  if (ExtensionTool::IsDateToday(autoShowPackDate, now)) {
    SavedRecord::Load(TodayData, autoShowPackTodayData);
    return;
  }
  autoShowPackDate = now;
  autoShowPackTodayData.clear();
  SaveUtils::SetLong(TodayDate, now.UnixMilliseconds());
  SavedRecord::Save(TodayData, autoShowPackTodayData);
}

bool UIPanel_LevelSelect::MayShow(const PopUp& one) const {
  return one.often == PopUp::Often::EachTime ||
         std::ranges::find(autoShowPackTodayData, one.name) == autoShowPackTodayData.end();
}

}  // namespace tansy

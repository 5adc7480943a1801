// The panels that open by themselves after the start of the game and after each new level, such as offers.
// They belong to features that the town's screen doesn't know.

#include "game/map/screen/UIPanel_LevelSelect.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "game/economy/cyclegift/UIPanel_CycleGift.h"
#include "game/economy/gifts/CombinatieGiftManager.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/gifts/PushGiftManager.h"
#include "game/economy/oneandone/OneAndOneGiftPack.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/tools/ExtensionTool.h"
#include "game/story/user/UserModel.h"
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
/// Id of the story task after which the player is asked to rate the game.
constexpr const char* TaskBeforeRating = "Garden_Tea";

UISystem::Request OnTop(const std::string& panel) {
  return std::make_shared<UIPanelDataBase>(panel, UIShowLayer::TopPopup);
}

void Queue(const std::string& panel) { UISystem::Instance().AddToWaitShowList(OnTop(panel)); }

/// Opens a panel that must come first. During the start of the game, it opens immediately, before all queued
/// panels. Later, it is queued, because another panel may just be opening, such as that of the new level.
void OpenFirst(const std::string& panel) {
  if (UISystem& panels = UISystem::Instance(); panels.HasInit)
    Queue(panel);
  else
    panels.ShowUI(OnTop(panel));
}

}  // namespace

void UIPanel_LevelSelect::OnLevelUp(int32_t /*level*/) {
  // The new level may be the one that an offer requires.
  if (OneAndOneGiftPack& offer = OneAndOneGiftPack::Instance(); !offer.hasPackOpen) offer.RefreshActivity();
  // The new level may also unlock buttons. Show them now, even during a tutorial.
  RefreshGiftIcon();
  CheckAutoShowPackToday();
}

void UIPanel_LevelSelect::CheckAutoShowPackToday() {
  if (UI_TutorManager::IsTutoring() || !SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2))
    return;
  if (!std::exchange(loadAutoShowPackData, true)) LoadAutoShowPackData();
  CheckActivityOpen();
  if (!autoShowCombinatieGift && CombinatieGiftManager::Instance().IsOpen()) {
    autoShowCombinatieGift = true;
    Queue(Consts::UIPanel_CombinatieGift);
  }
  if (OneAndOneGiftPack::Instance().hasPackOpen)
    ShowOnceADay("OneAndOneGiftPack", Consts::UIPanel_OneAddOneGift);
  if (UIPanel_CycleGift::IsOnOffer()) ShowOnceADay("Activity_CycleGift2", Consts::UIPanel_CycleGift);
}

void UIPanel_LevelSelect::CheckActivityOpen() {
  RefreshGiftIcon();
  GiftPackageManager& packs = GiftPackageManager::Instance();
  TaskOrderSystem& orders = TaskOrderSystem::Instance();
  if (GameManager::Instance()->User->last_Task_Id == TaskBeforeRating) {
    OpenFirst(Consts::UIPanel_Evaluate);
  } else if (packs.GetIsPop() && (!isCheck || packs.GetIsNYOpen())) {
    packs.OpenGiftPackageView();
    packs.SetIsNYOpen(false);
    isCheck = true;
  } else if (PushGiftManager::Instance().hasGift) {
    Queue(Consts::UIPanel_PushGift);
  } else if (std::exchange(orders.NeedShowPanel, false) &&
             orders.GetFrenzyOrderState() == TaskOrderSystem::FrenzyOrderState::InProgress) {
    OpenFirst(Consts::UIPanel_OrderFrenzy);
  }
}

void UIPanel_LevelSelect::ShowOnceADay(const std::string& offer, const std::string& panel) {
  if (std::ranges::find(autoShowPackTodayData, offer) != autoShowPackTodayData.end()) return;
  autoShowPackTodayData.push_back(offer);
  SavedRecord::Save(TodayData, autoShowPackTodayData);
  Queue(panel);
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

}  // namespace tansy

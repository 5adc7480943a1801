// What the screen offers without being asked, after the start and with each new level.

#include "game/map/screen/UIPanel_LevelSelect.h"

#include <algorithm>
#include <utility>

#include "game/economy/cyclegift/UIPanel_CycleGift.h"
#include "game/economy/gifts/CombinatieGiftManager.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/gifts/PushGiftManager.h"
#include "game/economy/oneandone/OneAndOneGiftPack.h"
#include "game/events/side/bingo/ChessboardManager.h"
#include "game/events/side/dress_up/DressUpActiveManager.h"
#include "game/events/side/theme_tasks/ThemeTaskManager.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/profile/rating/UIPanel_Evaluate.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/tools/ExtensionTool.h"
#include "game/story/tutorials/taps/UI_TutorManager.h"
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
/// The task after which the player is asked how he likes the game.
constexpr const char* TaskBeforeRating = "Garden_Tea";

UISystem::Request OnTop(const std::string& panel) {
  return std::make_shared<UIPanelDataBase>(panel, UIShowLayer::TopPopup);
}

/// At the start it goes before whatever waits. Later something else may have just begun, such as the
/// feast of a new level.
void ShowSoon(const std::string& panel) {
  UISystem& panels = UISystem::Instance();
  panels.HasInit ? panels.AddToWaitShowList(OnTop(panel)) : panels.ShowUI(OnTop(panel));
}

}  // namespace

void UIPanel_LevelSelect::OnLevelUp(int32_t /*level*/) {
  OneAndOneGiftPack& offer = OneAndOneGiftPack::Instance();
  if (!offer.hasPackOpen) offer.RefreshActivity();
  CheckAutoShowPackToday();
}

void UIPanel_LevelSelect::CheckAutoShowPackToday() {
  if (UI_TutorManager::IsTutoring() || !SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2))
    return;
  if (!std::exchange(loadAutoShowPackData, true)) LoadAutoShowPackData();
  CheckActivityOpen();
  if (!autoShowCombinatieGift && CombinatieGiftManager::Instance().IsOpen()) {
    autoShowCombinatieGift = true;
    UISystem::Instance().AddToWaitShowList(OnTop(Consts::UIPanel_CombinatieGift));
  }
  if (OneAndOneGiftPack::Instance().hasPackOpen)
    AutoShowToday("OneAndOneGiftPack", Consts::UIPanel_OneAddOneGift);
  if (UIPanel_CycleGift::IsOnOffer()) AutoShowToday("Activity_CycleGift2", Consts::UIPanel_CycleGift);
}

void UIPanel_LevelSelect::RefreshGiftIcon() {
  // A pack whose time is over makes room for the next.
  GiftPackageManager::Instance().GetIsPop();
  // Events open and close with their days. Their buttons only read what this has found.
  if (const Ref<GameManager> game = GameManager::Instance(); game && game->User) {
    DressUpActiveManager::Instance().GetIsOpenDressUPActive();
    DressUpActiveManager::Instance().ChickGift();
    ThemeTaskManager::Current().GetIsOpenThemeTask();
    ChessboardManager::Instance().CheckInitChessData();
  }
  entries_.Refresh();
}

void UIPanel_LevelSelect::CheckActivityOpen() {
  RefreshGiftIcon();
  GiftPackageManager& gifts = GiftPackageManager::Instance();
  if (GameManager::Instance()->User->last_Task_Id == TaskBeforeRating && !UIPanel_Evaluate::IsAnswered()) {
    ShowSoon(Consts::UIPanel_Evaluate);
  } else if (gifts.GetIsPop() && (!isCheck || gifts.GetIsNYOpen())) {
    gifts.OpenGiftPackageView();
    gifts.SetIsNYOpen(false);
    isCheck = true;
  } else if (PushGiftManager::Instance().hasGift) {
    UISystem::Instance().AddToWaitShowList(OnTop(Consts::UIPanel_PushGift));
  } else if (TaskOrderSystem& orders = TaskOrderSystem::Instance();
             std::exchange(orders.NeedShowPanel, false) &&
             orders.GetFrenzyOrderState() == TaskOrderSystem::FrenzyOrderState::InProgress) {
    ShowSoon(Consts::UIPanel_OrderFrenzy);
  }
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

void UIPanel_LevelSelect::AutoShowToday(const std::string& key, const std::string& panel) {
  if (std::ranges::find(autoShowPackTodayData, key) != autoShowPackTodayData.end()) return;
  autoShowPackTodayData.push_back(key);
  SavedRecord::Save(TodayData, autoShowPackTodayData);
  UISystem::Instance().AddToWaitShowList(OnTop(panel));
}

}  // namespace tansy

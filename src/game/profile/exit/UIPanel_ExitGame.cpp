#include "game/profile/exit/UIPanel_ExitGame.h"

#include "base/Guard.h"
#include "device/NativeSdk.h"
#include "engine/assets/Texts.h"
#include "engine/core/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/board/rules/MergeController.h"
#include "game/profile/cloud/CloudSystem.h"
#include "game/profile/exit/UI_MoreGame_Banner.h"
#include "game/profile/notices/PushNotificationSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Terms.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"

namespace tansy {

using Osprey::KestrelSdk;
using Osprey::SaveData::SaveUtils;

COMPONENT(UIPanel_ExitGame)
DERIVED_MEMBERS_OF(UIPanel_ExitGame, UIPanelBase, text_title, text_content, text_confirm, text_cancel,
                   btn_confirm, btn_cancel, btn_close, moreGameBanner)

void UIPanel_ExitGame::OnInitUI() {
  UIPanelBase::OnInitUI();
  btn_confirm->Clicked.Add(this, &UIPanel_ExitGame::Quit);
  for (const Ref<Button>& button : {btn_cancel, btn_close}) HideBy(button);
}

Routine UIPanel_ExitGame::OnShowUI() {
  text_title->SetText(Texts::Get("Obj/Chain/QuitGameTitle"));
  text_confirm->SetText(Texts::Get("Obj/Chain/QuitGameButton"));
  text_cancel->SetText(Texts::Get(Terms::Stay));
  ShowNextGame();
  // Save the progress when the panel opens. If this fails, the panel warns the player before they decide to
  // quit.
  GameManager::Instance()->SavePlayerDataAndUploadCloud(false);
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_ExitGame::OnFrame() {
  text_content->SetText(
      Texts::Get(NativeSdk::Get()->CanSave() ? "Obj/Chain/QuitGameDescribe" : "Saving/QuitAnyway"));
}

void UIPanel_ExitGame::ShowNextGame() {
  constexpr const char* LastShown = "moregame_index";
  const Activity_CrossPromotion& games = Activity_CrossPromotion::Instance();
  auto list = games.ActivityConfig.CrossPromotionInfos;
  // Games without a URL aren't released yet.
  std::erase_if(list, [](const auto& info) { return info.promotion_url.empty(); });
  if (games.InitState() != ActivityModuleState::Success || list.empty())
    return moreGameBanner->SetPack("", "");
  const int32_t last = SaveUtils::GetInt(LastShown, -1);
  moreGameIndex = last >= 0 && last < static_cast<int32_t>(list.size()) - 1 ? last + 1 : 0;
  moreGameBanner->SetPack(list[static_cast<size_t>(moreGameIndex)].Android_ID, "exit");
  SaveUtils::SetInt(LastShown, moreGameIndex);
}

void UIPanel_ExitGame::Quit() {
  // If the panel is already closing, the player has chosen to stay, so don't quit.
  if (IsHiding) return;
  // The player has decided to quit and can't change this any more. Ignore the back key, and disable all
  // buttons of the panel.
  isIgnoreMask = true;
  for (const Ref<CanvasGroup>& group : {_mainGroup, _maskGroup})
    if (group) group->SetInteractable(false);
  // Start the routine on the game manager, so that it continues even if the panel is destroyed.
  GameManager::Instance()->Start(SaveAndEnd());
}

Routine UIPanel_ExitGame::SaveAndEnd() {
  constexpr double LongestUpload = 2;
  const auto isUploaded = std::make_shared<bool>(false);
  KestrelSdk::Instance().ShowProgressBar();
  RunGuarded("Saving before the end", [&isUploaded] {
    Currencies::TrickEnergy();
    GameManager::Instance()->SavePlayerDataAndUploadCloud(false);
    CloudSystem::Instance()->TryUploadToFirestoreData([isUploaded] { *isUploaded = true; });
    if (const Ref<MergeController> board = *MergeController::CurrentController) board->CommitByQuitGame();
    PushNotificationSystem::Instance().PushNotification();
  });
  const double end = Clock::RealTime() + LongestUpload;
  const std::function<bool()> isOver = [isUploaded, end] { return *isUploaded || Clock::RealTime() >= end; };
  co_await Until(isOver);
  KestrelSdk::Instance().HideProgressBar();
  KestrelSdk::Instance().OnKill();
}

}  // namespace tansy

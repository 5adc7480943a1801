#include "game/profile/exit/UIPanel_ExitGame.h"

#include "game/board/rules/MergeController.h"
#include "game/profile/notices/PushNotificationSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/bridge/KestrelSdk.h"

namespace tansy {

COMPONENT(UIPanel_ExitGame)
DERIVED_MEMBERS_OF(UIPanel_ExitGame, UIPanelBase, btn_confirm, btn_cancel, btn_close)

void UIPanel_ExitGame::OnInitUI() {
  UIPanelBase::OnInitUI();
  btn_confirm->Clicked.Add(this, [] { Quit(); });
  for (const Ref<Button>& button : {btn_cancel, btn_close}) HideBy(button);
}

void UIPanel_ExitGame::Quit() {
  Currencies::TrickEnergy();
  GameManager::Instance()->SavePlayerDataAndUploadCloud(true);
  if (const Ref<MergeController> board = *MergeController::CurrentController) board->CommitByQuitGame();
  PushNotificationSystem::Instance().PushNotification();
  Osprey::KestrelSdk::Instance().OnKill();
}

}  // namespace tansy

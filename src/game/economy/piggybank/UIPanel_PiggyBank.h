#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/economy/packs/OfferPanel.h"
#include "game/economy/shop/PayPackDefinition.h"

namespace tansy {

/// The panel of the piggy bank. It shows how many gems the bank contains. The player has to unlock the bank
/// once before they can take gems from it.
class UIPanel_PiggyBank : public OfferPanel {
 public:
  Ref<Text> t_Title, t_Desc;
  /// Number of gems. Its parent is hidden when the bank is full.
  Ref<Text> t_GemNum;
  Ref<Text> t_GetReward, t_NoGetReward, t_AlreadyExpired;
  Ref<Button> btn_ShowTip, btn_Close, btn_Buy, btn_GetReward;
  /// Covers `btn_GetReward` if the piggy bank is empty. A tap still reaches `btn_GetReward`, and closes the
  /// panel.
  Ref<SceneObject> btn_NoGetReward;
  Ref<SceneObject> fullGem;
  PayPackDefinition::PackRef m_PayDefinition;
  /// Used to fade out this panel while `UIPanel_ShowPiggyBankTip` is open.
  Ref<CanvasGroup> canvasGroup;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void RefreshUI();
  void ShowPanel(bool show);

  HAS_MEMBERS(UIPanel_PiggyBank)

 private:
  void ShowTipBtnClick();
  void BuyBtnClock();
  void GetRewardBtnClick();
};

}  // namespace tansy

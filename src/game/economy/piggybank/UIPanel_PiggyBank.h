#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/economy/packs/OfferPanel.h"
#include "game/economy/shop/PayPackDefinition.h"

namespace tansy {

/// The panel of the piggy bank. The player can take the gems after they have opened the bank for good. Until
/// then the panel only shows them.
class UIPanel_PiggyBank : public OfferPanel {
 public:
  Ref<Text> t_Title, t_Desc;
  /// Its parent is hidden when the bank is full.
  Ref<Text> t_GemNum;
  Ref<Text> t_GetReward, t_NoGetReward, t_AlreadyExpired;
  Ref<Button> btn_ShowTip, btn_Close, btn_Buy, btn_GetReward;
  /// Replaces the button when the bank is empty.
  Ref<SceneObject> btn_NoGetReward;
  Ref<SceneObject> fullGem;
  PayPackDefinition::PackRef m_PayDefinition;
  /// Fades the panel out while the tip is open.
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

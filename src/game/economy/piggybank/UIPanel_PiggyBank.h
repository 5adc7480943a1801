#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/economy/packs/OfferPanel.h"
#include "game/economy/shop/PayPackDefinition.h"

namespace tansy {

/// What is in the piggy bank. Until it was opened for good it only shows.
class UIPanel_PiggyBank : public OfferPanel {
 public:
  Ref<Text> t_Title, t_Desc;
  /// In a frame of its own, which goes when the bank is full.
  Ref<Text> t_GemNum;
  Ref<Text> t_GetReward, t_NoGetReward, t_AlreadyExpired;
  Ref<Button> btn_ShowTip, btn_Close, btn_Buy, btn_GetReward;
  /// In the place of the button when there is nothing to take.
  Ref<SceneObject> btn_NoGetReward;
  Ref<SceneObject> fullGem;
  PayPackDefinition::PackRef m_PayDefinition;
  /// Fades the panel while its tip lies over it.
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

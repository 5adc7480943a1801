#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The offer to buy all missing points up to the last stage of the pass. Unused by this game.
class UIPanel_BuyBattlePassSpeedBag : public UIPanelBase {
 public:
  Ref<Text> t_Desc;
  Ref<Button> btn_Buy;
  Ref<Text> t_BuyBtn;
  Ref<Button> btn_Cancel;
  Ref<Text> t_CancelBtn;

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_BuyBattlePassSpeedBag)
};

}  // namespace tansy

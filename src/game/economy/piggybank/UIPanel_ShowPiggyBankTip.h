#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/economy/piggybank/UIPanel_PiggyBank.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request that opens `UIPanel_ShowPiggyBankTip` on top of the piggy bank's panel.
class UIPanelData_ShowPiggyBankTip : public UIPanelDataBase {
 public:
  explicit UIPanelData_ShowPiggyBankTip(Ref<UIPanel_PiggyBank> bankPanel);

  Ref<UIPanel_PiggyBank> panel;
};

/// The panel that explains the piggy bank. While it is open, the piggy bank's panel is transparent.
class UIPanel_ShowPiggyBankTip : public UIPanelBase {
 public:
  Ref<Text> t_Title, t_ContinueBtn;
  std::vector<Ref<Text>> t_ItemNames;
  Ref<Button> btn_Close;
  Ref<UIPanel_PiggyBank> uiPanel_PiggyBank;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnDeactivate() override;

  HAS_MEMBERS(UIPanel_ShowPiggyBankTip)
};

}  // namespace tansy

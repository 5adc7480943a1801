#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"
#include "game/shell/wallet/Currencies.h"

namespace tansy {

/// Asks for the panel that tells the player what is missing.
class CurrencyNotEnoughPanel : public UIPanelDataBase {
 public:
  explicit CurrencyNotEnoughPanel(CurrencyID currency)
      : UIPanelDataBase("UIPanel_CurrencyNotEnough", tansy::UIShowLayer::TopPopup), currencyID(currency) {}

  CurrencyID currencyID;
};

/// Coins or gems are missing: the player may go to the shop for them.
class CurrencyNotEnough : public UIPanelBase {
 public:
  Ref<Text> lbl_Title, lbl_Desc, lbl_Cancel, lbl_JumpTo;
  Ref<Button> btn_Cancel, btn_ToShop;
  CurrencyID currencyID = CurrencyID::NONE;

  /// Requests of other kinds change nothing.
  void InitFromDefinition(const std::shared_ptr<Osprey::UI::UIDataBase>& request);
  void ClickBtnCancel();
  void ClickToShop();
  void JumpTo();

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(CurrencyNotEnough)
};

}  // namespace tansy

#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"
#include "game/shell/wallet/Currencies.h"

namespace tansy {

/// The request that opens the panel `CurrencyNotEnough`. Unused by this game.
class CurrencyNotEnoughPanel : public UIPanelDataBase {
 public:
  explicit CurrencyNotEnoughPanel(CurrencyID currency)
      : UIPanelDataBase("UIPanel_CurrencyNotEnough", tansy::UIShowLayer::TopPopup), currencyID(currency) {}

  CurrencyID currencyID;
};

/// The panel that tells the player that they don't have enough coins or gems. Its button leads to the shop.
/// Unused by this game.
class CurrencyNotEnough : public UIPanelBase {
 public:
  Ref<Text> lbl_Title, lbl_Desc, lbl_Cancel, lbl_JumpTo;
  Ref<Button> btn_Cancel, btn_ToShop;
  CurrencyID currencyID = CurrencyID::NONE;

  /// Reads the currency from the request. Requests of other types are ignored.
  void InitFromDefinition(const std::shared_ptr<Osprey::UI::UIDataBase>& request);
  void ClickBtnCancel();
  void ClickToShop();
  void JumpTo();

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(CurrencyNotEnough)
};

}  // namespace tansy

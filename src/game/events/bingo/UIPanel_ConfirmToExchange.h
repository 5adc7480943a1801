#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

class UI_BingoItem;

/// The request that opens `UIPanel_ConfirmToExchange` for a cell of the bingo card.
class UIPanelData_ConfirmToExchange : public UIPanelDataBase {
 public:
  explicit UIPanelData_ConfirmToExchange(Ref<UI_BingoItem> cell);

  Ref<UI_BingoItem> panel;
};

/// The panel that asks the player whether to fill a cell of the bingo card. This costs items from the board.
class UIPanel_ConfirmToExchange : public UIPanelBase {
 public:
  Ref<Text> text_title, text_content, text_confirm;
  Ref<Button> btn_confirm, btn_close;

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_ConfirmToExchange)
};

}  // namespace tansy

#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

class UI_BingoItem;

/// The request to ask the player whether to fill a cell.
class UIPanelData_ConfirmToExchange : public UIPanelDataBase {
 public:
  explicit UIPanelData_ConfirmToExchange(Ref<UI_BingoItem> cell);

  Ref<UI_BingoItem> panel;
};

/// The question whether to give items of the board for a cell of the bingo card.
class UIPanel_ConfirmToExchange : public UIPanelBase {
 public:
  Ref<Text> text_title, text_content, text_confirm;
  Ref<Button> btn_confirm, btn_close;

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_ConfirmToExchange)
};

}  // namespace tansy

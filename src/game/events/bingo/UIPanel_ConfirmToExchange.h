#pragma once

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

class UI_BingoItem;

/// Asks whether this cell shall have what it asks for.
class UIPanelData_ConfirmToExchange : public UIPanelDataBase {
 public:
  explicit UIPanelData_ConfirmToExchange(Ref<UI_BingoItem> cell);

  Ref<UI_BingoItem> panel;
};

/// The question before things of the board fill a cell of the bingo card.
class UIPanel_ConfirmToExchange : public UIPanelBase {
 public:
  Ref<Text> text_title, text_content, text_confirm;
  Ref<Button> btn_confirm, btn_close;

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_ConfirmToExchange)
};

}  // namespace tansy

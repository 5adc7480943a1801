/*
 * Declares the help panel and the request that opens it. The request names the panel and holds the
 * bingo panel given to it, while the help panel sets its texts whenever it is shown.
 */
#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

class UIPanel_Bingo;

/// The request for `UIPanel_ShowChessGameTip`.
class UIPanelData_ShowChessGameTip : public UIPanelDataBase {
 public:
  explicit UIPanelData_ShowChessGameTip(Ref<UIPanel_Bingo> bingo);

  Ref<UIPanel_Bingo> panel;
};

/// The explanation of the bingo card.
class UIPanel_ShowChessGameTip : public UIPanelBase {
 public:
  Ref<Text> t_Title, t_ContinueBtn;
  std::vector<Ref<Text>> t_ItemNames;
  Ref<Button> btn_Close;

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_ShowChessGameTip)
};

}  // namespace tansy

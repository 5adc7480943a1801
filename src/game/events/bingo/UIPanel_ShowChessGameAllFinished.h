#pragma once

#include <vector>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

class UIPanel_Bingo;

/// The request for `UIPanel_ShowChessGameAllFinished`.
class UIPanelData_ShowChessGameAllFinished : public UIPanelDataBase {
 public:
  explicit UIPanelData_ShowChessGameAllFinished(Ref<UIPanel_Bingo> bingo);

  Ref<UIPanel_Bingo> panel;
};

/// The message after the last round of bingo.
class UIPanel_ShowChessGameAllFinished : public UIPanelBase {
 public:
  Ref<Text> t_Title;
  std::vector<Ref<Text>> t_ItemNames;
  Ref<Button> btn_Close;

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_ShowChessGameAllFinished)
};

}  // namespace tansy

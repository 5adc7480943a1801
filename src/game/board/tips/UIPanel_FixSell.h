#pragma once

#include <string>

#include "game/shell/panels/UIPanelBase.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Text;

/// A panel that asks the player to confirm the sale of a rare item on the board.
class UIPanel_FixSell : public UIPanelBase {
 public:
  Ref<Node> TF_ItemBg;
  Ref<Text> T_ItemName;
  Ref<Text> T_Describe;
  Ref<Button> Btn_FixSell;
  Ref<Text> T_FixSell;
  Ref<Button> Btn_Cancel;
  Ref<Text> T_Cancel;
  /// Name of the item to sell; empty once the player has answered.
  std::string prefabName;
  IconSlot saveGo;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;

  void Refresh();
  void FixBtnClick();
  void CloseBtnClick();

  HAS_MEMBERS(UIPanel_FixSell)
};

}  // namespace tansy

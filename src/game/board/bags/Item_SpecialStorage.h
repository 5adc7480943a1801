#pragma once

#include <string>

#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Button;
class CanvasGroup;
class ShowItemInfo;
class Text;
class UIPanel_Store;

/// A cell in `UIPanel_Store` that is reserved for one kind of generator or tool. The cell unlocks at a
/// certain player level. If the player has the item in a bag, a tap on the cell moves it to the board.
class Item_SpecialStorage : public Component {
 public:
  /// Parent of the item's icon.
  Ref<CanvasGroup> canvas;
  Ref<SceneObject> go_lock;
  Ref<Button> btn_Item;
  Ref<ShowItemInfo> info;
  /// The text of a badge with the number of tools of this kind in the bag. The badge is hidden for
  /// generators.
  Ref<Text> t_Num;
  float itemAlpha = 0;
  std::string m_templateName;
  Ref<UIPanel_Store> m_panel;
  int m_unlockLv = 0;
  IconSlot icon;

  void SetData(Ref<UIPanel_Store> panel, const std::string& templateName, int unlockLv, bool isTool);
  void Refresh();
  void BTNItemClickEvent();

  void OnCreate() override;

  HAS_MEMBERS(Item_SpecialStorage)
};

}  // namespace tansy

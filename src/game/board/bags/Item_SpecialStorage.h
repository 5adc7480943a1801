#pragma once

#include <string>

#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Button;
class CanvasGroup;
class ShowItemInfo;
class Text;
class UIPanel_Store;

/// A cell of the bag panel that is reserved for one generator or tool. Unlocks at a certain player level. If
/// the bags contain the item, a tap moves it to the board.
class Item_SpecialStorage : public Component {
 public:
  /// Parent of the icon.
  Ref<CanvasGroup> canvas;
  Ref<SceneObject> go_lock;
  Ref<Button> btn_Item;
  Ref<ShowItemInfo> info;
  /// Badge with the number of these tools in the bag. Hidden for generators.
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

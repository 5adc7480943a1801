#pragma once

#include <string>

#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Button;
class CanvasGroup;
class ShowItemInfo;
class Text;
class UIPanel_Store;

/// The slot of one generator or tool in the bags, open from a certain player level on. If the bags contain
/// the item, a tap moves it to the board.
class Item_SpecialStorage : public Component {
 public:
  /// Parent of the icon.
  Ref<CanvasGroup> canvas;
  Ref<SceneObject> go_lock;
  Ref<Button> btn_Item;
  Ref<ShowItemInfo> info;
  /// Number of tools, shown on a badge.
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

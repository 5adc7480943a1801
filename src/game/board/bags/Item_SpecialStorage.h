#pragma once

#include <string>

#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Button;
class CanvasGroup;
class ShowItemInfo;
class Text;
class UIPanel_Store;

/// A generator or tool that has a place of its own in the bags, from a certain level on. While
/// one is there, a tap takes it out to the board.
class Item_SpecialStorage : public Component {
 public:
  /// Holds the icon.
  Ref<CanvasGroup> canvas;
  Ref<SceneObject> go_lock;
  Ref<Button> btn_Item;
  Ref<ShowItemInfo> info;
  /// How many tools there are, on a badge.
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

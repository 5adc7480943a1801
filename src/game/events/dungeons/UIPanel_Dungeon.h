#pragma once

#include <vector>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class DungeonItem;
class Text;

/// The list of the side boards that the story has reached. Some of them may still be locked.
class UIPanel_Dungeon : public UIPanelBase {
 public:
  Ref<Text> text_Title;
  Ref<Button> btn_Close;
  /// The template of the list's cells.
  Ref<DungeonItem> dungeonItem;
  Ref<Node> content;
  std::vector<Ref<DungeonItem>> dungeonItemList;

  /// Doesn't call `UIPanelBase::OnInitUI`, so that a tap outside the panel doesn't close it.
  void OnInitUI() override;
  Routine OnShowUI() override;
  void Refresh();

  HAS_MEMBERS(UIPanel_Dungeon)
};

}  // namespace tansy

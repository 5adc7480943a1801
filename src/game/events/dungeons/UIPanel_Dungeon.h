#pragma once

#include <vector>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class DungeonItem;
class Text;

/// The list of the side boards that the story has led to.
class UIPanel_Dungeon : public UIPanelBase {
 public:
  Ref<Text> text_Title;
  Ref<Button> btn_Close;
  /// Copied for each of them.
  Ref<DungeonItem> dungeonItem;
  Ref<Node> content;
  std::vector<Ref<DungeonItem>> dungeonItemList;

  /// A tap beside this panel does not close it.
  void OnInitUI() override;
  Routine OnShowUI() override;
  void Refresh();

  HAS_MEMBERS(UIPanel_Dungeon)
};

}  // namespace tansy

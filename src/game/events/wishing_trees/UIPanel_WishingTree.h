#pragma once

#include <memory>
#include <vector>

#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/events/wishing_trees/Item_WishTree.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class TopResourceManager;

/// The panel of the wishing trees. The player can harvest each tree a limited number of times a day.
class UIPanel_WishingTree : public UIPanelBase {
 public:
  /// The template's own bar of coins and gems. Hidden, because the top of the screen already has one.
  Ref<TopResourceManager> topResourceManager;
  Ref<CanvasGroup> mainGroup;
  Ref<Button> btn_Close;
  Ref<Text> t_Tip, t_Desc;
  /// The views of the trees: the first view shows the first tree of `wishTreeItemList`, and so on. If the
  /// list has more trees than there are views, the remaining trees are not shown.
  std::vector<Ref<Item_WishTree>> item_WishTrees;
  std::shared_ptr<const Sprite> sprite_CD, sprite_HasGetAll, sprite_CanGet;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void Refresh();
  /// Returns the background of a tree in this state; null for `None`.
  std::shared_ptr<const Sprite> ReturnItemSprite(WishTreeItemState state) const;

  HAS_MEMBERS(UIPanel_WishingTree)
};

}  // namespace tansy

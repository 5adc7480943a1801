#pragma once

#include <cstdint>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/events/wishing_trees/WishingTreeDefinition.h"

namespace tansy {

class UIPanel_WishingTree;

enum class WishTreeItemState : int32_t {
  None,
  /// The tree is not ripe yet.
  CD,
  /// The tree can't be picked again today.
  HasGetAll,
  CanGet
};

/// A tree in `UIPanel_WishingTree`.
class Item_WishTree : public Component {
 public:
  Ref<Image> img_SpriteBg;
  Ref<Button> btn_GetReward;
  Ref<SceneObject> matureLight;
  Ref<Text> t_CD;
  WishTreeItemState itemState = WishTreeItemState::None;

  void Refresh(const WishingTreeDefinition& tree, Ref<UIPanel_WishingTree> panel);
  void RefreshItemState();
  void CollectBtnClick();

  void OnCreate() override;
  void OnFrame() override;

  HAS_MEMBERS(Item_WishTree)

 private:
  /// Returns the seconds until the tree is ripe.
  int64_t TimeLeft() const;
  WishTreeItemState StateNow() const;

  Ref<UIPanel_WishingTree> uiPanel_WishingTree;
  WishingTreeDefinition definition;
  /// Seconds until the text `t_CD` has to be updated. The text shows the remaining time in whole minutes.
  float countDownTime = -1;
};

}  // namespace tansy

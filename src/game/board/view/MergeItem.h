#pragma once

#include <memory>

#include "engine/core/Node.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy {

class MergeItemData;

/// The view of one item on the board. The asset system makes and pools it.
class MergeItem : public Pressable {
 public:
  /// Holds the picture.
  Ref<Node> spriteRootTran;
  Ref<SceneObject> mainIconSprite;
  std::shared_ptr<MergeItemData> ItemData;

  /// Everything that moves on it stops; then it can go back to the pool.
  void BeforeUnspawn();
};

}  // namespace tansy

#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

class Text;

/// A numbered step in a row of steps that lead to a prize. The first step, every fifth step and the step that
/// the player has reached look different from the others.
class NumItem : public Component {
 public:
  Ref<SceneObject> first_part, other_part, special_part, current_part;
  Ref<Text> text_DrawCount;

  /// Shows a step. `index` starts at 0, while the displayed number is `index` + 1.
  void Init(int index, bool isCurrent);

  HAS_MEMBERS(NumItem)
};

}  // namespace tansy

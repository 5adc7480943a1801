#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

class Text;

/// A step on the way to a prize. The first step, every fifth step
/// and the current step have looks of their own.
class NumItem : public Component {
 public:
  Ref<SceneObject> first_part, other_part, special_part, current_part;
  Ref<Text> text_DrawCount;

  /// `index` starts at 0, the number that is shown at 1.
  void Init(int index, bool isCurrent);

  HAS_MEMBERS(NumItem)
};

}  // namespace tansy

#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

class Text;

/// A step on the way to a prize. The first one, every fifth one and the present one look
/// different.
class NumItem : public Component {
 public:
  Ref<SceneObject> first_part, other_part, special_part, current_part;
  Ref<Text> text_DrawCount;

  /// `index` counts from 0, the number that is shown from 1.
  void Init(int index, bool isCurrent);

  HAS_MEMBERS(NumItem)
};

}  // namespace tansy

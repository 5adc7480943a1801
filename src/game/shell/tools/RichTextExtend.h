#pragma once

#include "engine/core/Component.h"

namespace tansy {

class Text;

/// Marks a text that contains formatting tags, so that code can find such texts. Unused by this game.
class RichTextExtend : public Component {
 public:
  Ref<Text> _richText;

  HAS_MEMBERS(RichTextExtend)
};

}  // namespace tansy

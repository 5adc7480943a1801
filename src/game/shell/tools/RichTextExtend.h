#pragma once

#include "engine/core/Component.h"

namespace tansy {

class Text;

/// Marks a text with formatting tags, so that code can find it. Unused by this game.
class RichTextExtend : public Component {
 public:
  Ref<Text> _richText;

  HAS_MEMBERS(RichTextExtend)
};

}  // namespace tansy

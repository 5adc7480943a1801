#pragma once

#include "engine/core/Component.h"

namespace tansy {

class Text;

/// Names a template's text with marks, for whoever looks for it. No template of this game has one.
class RichTextExtend : public Component {
 public:
  Ref<Text> _richText;

  HAS_MEMBERS(RichTextExtend)
};

}  // namespace tansy

#pragma once

#include "engine/core/Component.h"
#include "game/story/user/SystemAwardItem.h"

namespace tansy {

class Image;

/// Shows the icon of a `SystemAwardItem`. Unused by this game.
class SystemAwardItemView : public Component {
 public:
  SystemAwardItem _awardItem;
  Ref<Image> _awardImage;

  void UpdateAwardIcon();

  HAS_MEMBERS(SystemAwardItemView)
};

}  // namespace tansy

#pragma once

#include "engine/core/Component.h"
#include "game/story/user/SystemAwardItem.h"

namespace tansy {

class Image;

/// Shows a SystemAwardItem by its icon.
class SystemAwardItemView : public Component {
 public:
  SystemAwardItem _awardItem;
  Ref<Image> _awardImage;

  void UpdateAwardIcon();

  HAS_MEMBERS(SystemAwardItemView)
};

}  // namespace tansy

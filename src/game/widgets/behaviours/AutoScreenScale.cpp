/*
 * Computes a scale once from the ratios of the screen to the base size, or to the background's own
 * size.
 */
#include "game/widgets/behaviours/AutoScreenScale.h"

#include <algorithm>

#include "engine/core/Node.h"
#include "engine/core/Screen.h"

namespace tansy {

COMPONENT(AutoScreenScale)
MEMBERS_OF(AutoScreenScale, useSelfSize, mWidth, mHeight)

void AutoScreenScale::OnBegin() {
  Node& node = GetNode();
  const float across = static_cast<float>(Screen::Width()) / BaseScreenWidth;
  const float along = static_cast<float>(Screen::Height()) / BaseScreenHeight;
  const float larger = std::max(across, along);
  if (!useSelfSize) {
    // On a 1080 x 2400 screen the ratios are 1 and 1.111, so the scale is 1.111. A screen with the
    // base proportions gives 1.
    const float scale = larger / std::min(across, along);
    node.SetLocalScale({scale, scale, 1});
    const Vec3 place = node.LocalPosition();
    node.SetLocalPosition({place.x, 0, place.z});
  } else if (mWidth > 0 && mHeight > 0) {
    // A background of 1000 x 2000 on that screen gets 1 * max(1.08, 1.2) = 1.2. If either size is
    // 0, the scale stays unchanged.
    const float units = 1 / std::min(across, along);
    node.SetLocalScale(units * std::max(static_cast<float>(Screen::Width()) / static_cast<float>(mWidth),
                                        static_cast<float>(Screen::Height()) / static_cast<float>(mHeight)));
  }
}

}  // namespace tansy

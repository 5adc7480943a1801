/*
 * Scales by the larger of the two size ratios, so ratios of 2 and 1.5 give 2.
 */
#include "game/widgets/inputs/AutoRectScale.h"

#include <algorithm>

namespace tansy {

COMPONENT(AutoRectScale)
MEMBERS_OF(AutoRectScale, adaptRectTrans)

void AutoRectScale::OnBegin() {
  if (!GetRect()) return;
  const Vec2 scale = adaptRectTrans->Size() / GetRect()->Size();
  GetNode().SetLocalScale(std::max(scale.x, scale.y));
}

}  // namespace tansy

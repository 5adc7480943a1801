#include "game/map/characters/FlatFigure.h"

#include <cmath>

#include "engine/core/Node.h"

namespace tansy {

COMPONENT(FlatFigure)
MEMBERS_OF(FlatFigure, looksLeft)

void FlatFigure::OnCreate() { scale_ = GetNode().LocalScale(); }

void FlatFigure::OnLateFrame() {
  const Ref<Node> walker = GetNode().Parent();
  if (!walker) return;
  // While the character walks straight up or down, the picture keeps looking to the same side.
  const float aside = walker->Forward().x;
  if (std::abs(aside) > 0.2f) isMirrored_ = (aside > 0) == looksLeft;
  GetNode().SetRotation({1, 0, 0, 0});
  GetNode().SetLocalScale(scale_ * Vec3(isMirrored_ ? -1 : 1, 1, 1));
}

}  // namespace tansy

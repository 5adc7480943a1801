#include "game/widgets/cells/TipBubble.h"

#include <utility>

#include "engine/core/Camera.h"
#include "game/shell/panels/PanelTipScale.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

MEMBERS_OF(TipBubble, trans_Back, offset)

void TipBubble::KeepOnScreen() {
  if (std::exchange(hasOffset, true)) return;
  // While the bubble is still growing, its current scale is too small. Calculate its width with the scale
  // that it will have at the end.
  const Ref<PanelTipScale> growth = Get<PanelTipScale>();
  const float fullScale = growth ? growth->originalScale.x : GetNode().LocalScale().x;
  const float unit = GetNode().Parent()->WorldScale().x * fullScale;
  const float middle = GetNode().Position().x + trans_Back->LocalPosition().x * unit;
  const float half = trans_Back->Size().x * unit / 2;

  const Ref<Camera> camera = UISystem::Instance().UICamera;
  const float left = camera->ViewportToWorld({0, 0, 0}).x, right = camera->ViewportToWorld({1, 0, 0}).x;
  float shift = 0;
  if (middle + half > right)
    shift = right - offset - (middle + half);
  else if (middle - half < left)
    shift = left + offset - (middle - half);
  trans_Back->SetLocalPosition(trans_Back->LocalPosition() + Vec3(shift / unit, 0, 0));
}

}  // namespace tansy

/*
 * Gathers the curve templates when the component begins and points them all at its own node.
 */
#include "game/widgets/effects/CurveTemplateTest.h"

namespace tansy {

COMPONENT(CurveTemplateTest)

void CurveTemplateTest::OnBegin() {
  acts = Object().AllInChildren<CurveTemplate>();
  for (const Ref<CurveTemplate>& act : acts) {
    act->target = GetNode();
    act->info.autoDestroy = false;
  }
}

}  // namespace tansy

/*
 * Shows or hides one mark's badge and line, and sets the badge's reward icon at full size or
 * growing from zero.
 */
#include "game/tasks/tip/UI_MainLineTaskTip_SliderItem.h"

#include "engine/tween/Tween.h"

namespace tansy {

COMPONENT(UI_MainLineTaskTip_SliderItem)
MEMBERS_OF(UI_MainLineTaskTip_SliderItem, lineGO, bgGO, itemRoot)

void UI_MainLineTaskTip_SliderItem::SetItem(const std::string& icon, bool isLast, bool show, bool useTween) {
  const bool isToCome = show && !icon.empty();
  bgGO->SetActive(isToCome);
  lineGO->SetActive(!isLast);
  if (!isToCome) return;
  const Ref<Node> badge = bgGO->GetNode();
  // A tween left over from an earlier call would otherwise go on changing the scale set here.
  Tween::StopAll(badge);
  badge->SetLocalScale(useTween ? 0 : 1);
  if (useTween) Tween::Scale(badge, 1, 0.4f).Delay(0.75f);
  if (!lastPrefab.Shows(icon)) lastPrefab.Show(icon, itemRoot);
}

}  // namespace tansy

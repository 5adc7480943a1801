/*
 * Fills a cell with an icon, a count and a bar, and replaces the icon and its info only if the
 * icon's name has changed.
 */
#include "game/tasks/tip/UI_MainLineTaskTip_NeedReward.h"

#include "base/Format.h"
#include "game/tasks/TaskNeeds.h"

namespace tansy {

COMPONENT(UI_MainLineTaskTip_NeedReward)
MEMBERS_OF(UI_MainLineTaskTip_NeedReward, img, tmp_Count, itemRoot, Info)

void UI_MainLineTaskTip_NeedReward::SetInfo(const std::string& icon, int32_t owned, int32_t needed) {
  if (!lastPrefab.Shows(icon)) {
    lastPrefab.Show(icon, itemRoot);
    Info->RefreshPrefabName(icon);
  }
  tmp_Count->SetText(icon == Coins ? Format("{0:n0}", needed) : TaskNeed{icon, owned, needed}.CountText());
  // Needing 0 leaves the bar empty instead of dividing by zero; owning 2 of 4 fills half.
  img->SetFillAmount(needed > 0 ? static_cast<float>(owned) / static_cast<float>(needed) : 0);
}

}  // namespace tansy

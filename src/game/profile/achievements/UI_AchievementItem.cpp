/*
 * Fills one row from an entry and sets each part on every call, including the style and the mark
 * for unearned entries, so a reused row keeps nothing of its previous entry.
 */
#include "game/profile/achievements/UI_AchievementItem.h"

#include "engine/assets/Assets.h"
#include "game/profile/achievements/AchievementList.h"
#include "game/widgets/bars/ShowProgress.h"

namespace tansy {

COMPONENT(UI_AchievementItem)
MEMBERS_OF(UI_AchievementItem, Slot, Icon, t_Text, t_Progress, slider_Progress, Done)

void UI_AchievementItem::Show(const AchievementEntry& entry) {
  Slot->SetStyle(entry.isEarned ? "slot.gold" : "slot");
  Icon->SetSprite(Assets::Load<Sprite>(entry.icon));
  t_Text->SetText(entry.text);
  Done->Object().SetActive(entry.isEarned);
  ShowProgress(slider_Progress, t_Progress, entry.done, entry.whole);
}

}  // namespace tansy

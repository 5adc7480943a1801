/*
 * Switches a cell between two backgrounds and keeps the choice, which `OnBegin` applies again.
 */
#include "game/events/dress_up/DressIcon.h"

namespace tansy {

COMPONENT(DressIcon)
MEMBERS_OF(DressIcon, bg_normal, bg_select)

void DressIcon::SetSelected(bool tag) {
  selectedTag = tag;
  if (bg_normal) bg_normal->SetActive(!tag);
  if (bg_select) bg_select->SetActive(tag);
}

}  // namespace tansy

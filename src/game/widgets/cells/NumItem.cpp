/*
 * Writes the number of a step and switches on the parts that match its position and whether it is
 * current.
 */
#include "game/widgets/cells/NumItem.h"

#include "engine/ui/Text.h"

namespace tansy {

COMPONENT(NumItem)
MEMBERS_OF(NumItem, first_part, other_part, special_part, current_part, text_DrawCount)

void NumItem::Init(int index, bool isCurrent) {
  const int number = index + 1;
  const bool isFirst = number == 1, isFifth = number % 5 == 0;
  text_DrawCount->SetText(std::to_string(number));
  first_part->SetActive(isFirst && !isCurrent);
  other_part->SetActive(!isFirst && !isFifth && !isCurrent);
  // A fifth step keeps its special part even when it is current: index 4 shows 5 with both parts
  // active.
  special_part->SetActive(isFifth);
  current_part->SetActive(isCurrent);
}

}  // namespace tansy

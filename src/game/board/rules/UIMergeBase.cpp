/*
 * Lists the class's own field for the member macro, after its base.
 */
#include "game/board/rules/UIMergeBase.h"

#include "game/board/rules/MergeController.h"

namespace tansy {

DERIVED_MEMBERS_OF(UIMergeBase, UIPanelBase, mergeController)

}  // namespace tansy

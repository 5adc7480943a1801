/*
 * Registers the marker component; there are no members to bind.
 */
#include "game/events/dress_up/BP_BuyAllItem.h"

namespace tansy {

COMPONENT(BP_BuyAllItem)

}  // namespace tansy

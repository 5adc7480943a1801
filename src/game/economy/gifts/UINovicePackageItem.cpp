#include "game/economy/gifts/UINovicePackageItem.h"

namespace tansy {

COMPONENT(UINovicePackageItem)
MEMBERS_OF(UINovicePackageItem, ItemContainer, text_count)

}  // namespace tansy

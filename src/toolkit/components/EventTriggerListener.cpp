#include "toolkit/components/EventTriggerListener.h"

namespace tansy {

COMPONENT(EventTriggerListener)
MEMBERS_OF(EventTriggerListener)

}  // namespace tansy

#include "toolkit/components/EventTriggerListener.h"

namespace tansy {

COMPONENT(EventTriggerListener)

}  // namespace tansy

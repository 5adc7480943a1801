#include "toolkit/ui_animation/UI_ReferenceImage.h"

namespace tansy::OspreyCore {

COMPONENT(UI_ReferenceImage)

}  // namespace tansy::OspreyCore

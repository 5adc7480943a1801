/*
 * Registers `UI_ReferenceImage` as a component, along with its three fields.
 */
#include "toolkit/ui_animation/UI_ReferenceImage.h"

namespace tansy::OspreyCore {

COMPONENT(UI_ReferenceImage)
MEMBERS_OF(UI_ReferenceImage, m_ImagePath, m_LastPos, m_LastSize)

}  // namespace tansy::OspreyCore

/*
 * Asks the native SDK in every frame whether saving is possible, and switches `Plate` accordingly.
 */
#include "game/profile/saving/UI_UnsavedNotice.h"

#include "device/NativeSdk.h"

namespace tansy {

COMPONENT(UI_UnsavedNotice)
MEMBERS_OF(UI_UnsavedNotice, Plate)

void UI_UnsavedNotice::OnFrame() { Plate->Object().SetActive(!NativeSdk::Get()->CanSave()); }

}  // namespace tansy

/*
 * Sets the target frame rate of the whole application when the component begins.
 */
#include "game/widgets/behaviours/FameTarge.h"

#include "engine/core/App.h"

namespace tansy {

COMPONENT(FameTarge)

void FameTarge::OnBegin() { App::SetTargetFrameRate(60); }

}  // namespace tansy

#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Marks an object that a design tool exports as a character template. Unused by this game.
class CharactorTemplateExport : public Component {};

}  // namespace tansy

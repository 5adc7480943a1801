#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Marks the characters that the editor exports as templates. Unused by this game.
class CharactorTemplateExport : public Component {};

}  // namespace tansy

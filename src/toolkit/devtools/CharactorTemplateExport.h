#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Marks the figures that the editor exports as templates. None of this game's bears the mark.
class CharactorTemplateExport : public Component {};

}  // namespace tansy

#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "base/Vectors.h"

namespace tansy {

/// The named colours. Data files refer to them by name, as in "$honey".
struct Palette {
  /// Returns the colour, or nullopt for an unknown name. Set by the engine when it loads its assets.
  static std::function<std::optional<Color>(std::string_view name)> Find;
};

}  // namespace tansy

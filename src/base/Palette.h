#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "base/Vectors.h"

namespace tansy {

/// The named colours. Wherever a colour is read, "$honey" stands for the colour of that name.
struct Palette {
  /// Returns nullopt for an unknown name. Set by the engine's assets.
  static std::function<std::optional<Color>(std::string_view name)> Find;
};

}  // namespace tansy

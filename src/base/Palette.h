#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "base/Vectors.h"

namespace tansy {

/// Colours by name: wherever a colour is read, "$honey" stands for one of these.
struct Palette {
  /// Set by who knows them; none for a name that there is not.
  static std::function<std::optional<Color>(std::string_view name)> Find;
};

}  // namespace tansy

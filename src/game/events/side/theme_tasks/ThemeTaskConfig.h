#pragma once

#include <cstdint>

#include "base/EnumNames.h"

namespace tansy {

/// The theme tasks.
class ThemeTaskConfig {
 public:
  /// The variants, which differ in their rewards.
  enum class ActType : int32_t { general, batterpass, exchange };
};

ENUM_NAMES(ThemeTaskConfig::ActType, general, batterpass, exchange)

}  // namespace tansy

#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/Json.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The words that templates place objects with: "at", "size", "pos" and so on.
class Placement {
 public:
  /// Told the word and what is wrong with its value.
  using Report = std::function<void(const std::string& word, const std::string& problem)>;

  static bool IsWord(std::string_view name);
  static void Apply(SceneObject& object, const Json& json, const Report& report);
};

}  // namespace tansy

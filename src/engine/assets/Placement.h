#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/Json.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Reads the words by which a template says where an object lies and how large it is: "at", "size", "pos" and
/// so on.
class Placement {
 public:
  /// Called for each wrong value, with its word and a description of the problem.
  using Report = std::function<void(const std::string& word, const std::string& problem)>;

  static bool IsWord(std::string_view name);
  static void Apply(SceneObject& object, const Json& json, const Report& report);
};

}  // namespace tansy

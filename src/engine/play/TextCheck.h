#pragma once

#include <string>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

/// Finds what a player couldn't read: letters that are too small, texts that leave their place or the
/// screen, and texts in one another's way. For tests, which look at panels in every language.
class TextCheck {
 public:
  /// One line for each, with the text's path. What lies outside its mask isn't there for anybody.
  static std::vector<std::string> FindProblems(const SceneObject& branch);

  /// Units of the screen, which is 1080 wide.
  static constexpr float SmallestReadable = 20;
};

}  // namespace tansy

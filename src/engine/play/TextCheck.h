#pragma once

#include <string>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

class Text;

/// Finds what a player couldn't read: letters that are too small, texts that leave their place or the
/// screen, and those that another text or a picture lies on. For tests, which look at panels in every
/// language.
class TextCheck {
 public:
  /// One line for each, with the text's path. What a list has scrolled away has to fit as well; what is
  /// hidden whole isn't there for anybody.
  static std::vector<std::string> FindProblems(const SceneObject& branch);
  /// Why its own place is too small for it; empty for one that fits. Quick, for trying many words in one
  /// place.
  static std::string FindProblem(const Text& text);
  /// The first, after a change to each language in turn. The one from before is set again.
  static std::vector<std::string> FindProblemsInAllLanguages(const SceneObject& branch);

  /// Units of the screen, which is 1080 wide.
  static constexpr float SmallestReadable = 20;
};

}  // namespace tansy

#pragma once

#include <string>
#include <vector>

#include "engine/core/SceneObject.h"

namespace tansy {

class Text;

/// Finds texts that a player can't read: texts with letters that are too small, texts that exceed their place
/// or the screen, and texts that another text or a picture covers. For tests, which check panels in every
/// language.
class TextCheck {
 public:
  /// Returns one line for each problem, with the path of the text. It is no problem if a text is completely
  /// covered, or if a list has scrolled it out of sight. But even then, it must fit into its rectangle.
  static std::vector<std::string> FindProblems(const SceneObject& branch);
  /// Returns why the text can't be read in its own rectangle: it is too large, or its letters are too small.
  /// Empty if the text fits. Fast enough for trying many words in one place.
  static std::string FindProblem(const Text& text);
  /// Returns the problems in all languages. Runs the engine for some frames, and leaves out problems that
  /// disappear within two seconds, such as pictures that fly across a text.
  static std::vector<std::string> FindProblemsInAllLanguages(const SceneObject& branch);

  /// The smallest readable letter size, in units of the interface. The screen is 1080 units wide.
  static constexpr float SmallestReadable = 20;
};

}  // namespace tansy

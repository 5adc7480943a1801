#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace tansy {

class ScriptPlayer;

/// Plays the game from a text: one line for each thing that a player does or looks at.
/// `Help` lists them.
///
///     until UIPanel_LevelSelect
///     tap Button_Shop
///     expect UIPanel_Shop/Title = Shop
///     picture shop.png
class PlayScript {
 public:
  /// Raises a FormatError that names the line.
  explicit PlayScript(std::string_view text);
  /// For the command line's help.
  static std::string Help();

  /// Plays on the running engine, frame by frame. False when a line failed; `Problem`
  /// then tells which one and why.
  bool Run(ScriptPlayer& player);
  const std::string& Problem() const { return problem_; }

 private:
  struct Line {
    int number;
    std::function<std::string(ScriptPlayer&)> play;
  };

  std::vector<Line> lines_;
  std::string problem_;
};

}  // namespace tansy

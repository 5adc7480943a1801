#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace tansy {

class ScriptPlayer;

/// Plays the game from a text, with one line for each thing that the player does or checks. `Help` lists the
/// commands.
///
///     until UIPanel_LevelSelect
///     tap Button_Shop
///     expect UIPanel_Shop/Title = Shop
///     picture shop.png
class PlayScript {
 public:
  /// Throws a FormatError that names the line if a command is invalid.
  explicit PlayScript(std::string_view text);
  /// Returns the list of all script commands, which the program prints as a part of its help text.
  static std::string Help();

  /// Plays the script on the running engine, frame by frame. Returns false if a line failed; `Problem` then
  /// says which line, and why.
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

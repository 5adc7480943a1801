#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "base/Vectors.h"

namespace tansy {

/// Plays the game from a text: one line for each thing that a player does or
/// looks at. Names are object names or "Root/a/b" paths; points are in interface units from
/// the lower left, 1080 wide and 1920 high.
///
///     # opens the shop and looks at it
///     until UIPanel_LevelSelect        waits until it can be seen, 60 s at most
///     tap Button_Shop
///     wait 0.5
///     picture shop.png
///     drag Cell_3 to Cell_4            or: drag 200 400 to 540 960
///     back
///     expect UIPanel_LevelSelect       fails when it can't be seen
///     expect Text_Coins = 120          fails when it shows another text
class PlayScript {
 public:
  /// Raises a FormatError that names the line.
  explicit PlayScript(std::string_view text);

  /// Plays on the running engine, frame by frame. False when an expectation
  /// failed; `Problem` then tells line and reason. Pictures go to the folder.
  bool Run(const std::string& pictureFolder);
  const std::string& Problem() const { return problem_; }

 private:
  enum class Kind { Wait, Until, Tap, Drag, Back, Picture, Expect };
  struct Place {
    std::string name;
    Vec2 point{0, 0};
  };
  struct Line {
    int number;
    Kind kind;
    std::string text;
    Place from, to;
    float seconds = 0;
    std::string expected;
    bool comparesText = false;
  };

  static Place ReadPlace(std::string_view text);
  bool Play(const Line& line, const std::string& pictureFolder);
  bool Find(const Place& place, Vec2& pixel);
  bool Fail(const Line& line, const std::string& reason);

  std::vector<Line> lines_;
  std::string problem_;
};

}  // namespace tansy

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

/// Formats numbers and times as texts that the player sees.
class StringUtil {
 public:
  /// Unused by this game.
  static int TryParseString(std::string_view value, int def);
  /// Returns a number of items as text like "X5". Unused by this game.
  static std::string FormatXNum(int num);
  /// Returns a number with group separators and at most `figureLimit` digits: (1234, 6) gives "1,234". A
  /// number with more digits becomes the largest possible one with a plus sign: (100, 2) gives "99+".
  /// Limits above 9 have the same effect as 9.
  static std::string FormatNum(int num, int figureLimit);
  /// Shortens a text that is longer than `figureLimit` UTF-16 units to this length, including the "..." at
  /// its end. Unused by this game.
  static std::string FormatString(std::string_view value, int figureLimit);
  /// Returns a fraction as text like "50%", truncated toward zero.
  static std::string ProgressString(float progress);
  /// Returns seconds as text like "01:01" (minutes and seconds), or like "01:01:01" from one hour on. Unused
  /// by this game.
  static std::string FormatTime(int time);
  /// Parses JSON text. Returns JSON null if the text is empty or can't be read. Never raises an error.
  static CustomJSONObject DeserializeFromStringToZellJson(std::string_view value);
  /// Returns a random element of the list, or an empty string if the list is empty. Unused by this game.
  static std::string GetRandomValue(const std::vector<std::string>& values);
};

}  // namespace tansy

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

/// Formats numbers and times as the player reads them.
class StringUtil {
 public:
  static int TryParseString(std::string_view value, int def);
  /// Returns text like "X5".
  static std::string FormatXNum(int num);
  /// Returns the number with grouped digits, at most `figureLimit` of them:
  /// (1234, 6) gives "1,234", (100, 2) gives "99+". Limits above 9 count as 9.
  static std::string FormatNum(int num, int figureLimit);
  /// Cuts a longer text to exactly `figureLimit` UTF-16 units, including "..." at its end.
  static std::string FormatString(std::string_view value, int figureLimit);
  /// Returns text like "50%", truncated toward zero.
  static std::string ProgressString(float progress);
  /// Formats seconds like "01:01", with hours in front if there are any.
  static std::string FormatTime(int time);
  /// Returns a missing value for a text that is empty or can't be read. Never raises an error.
  static CustomJSONObject DeserializeFromStringToZellJson(std::string_view value);
  /// Returns an empty text for an empty list.
  static std::string GetRandomValue(const std::vector<std::string>& values);
};

}  // namespace tansy

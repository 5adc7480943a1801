#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

/// Number and time texts as the player reads them.
class StringUtil {
 public:
  static int TryParseString(std::string_view value, int def);
  /// "X5".
  static std::string FormatXNum(int num);
  /// Grouped digits, at most this many: (1234, 6) gives "1,234", (100, 2) gives
  /// "99+". Limits above 9 are taken as 9.
  static std::string FormatNum(int num, int figureLimit);
  /// Cut with "..." to exactly this many UTF-16 units.
  static std::string FormatString(std::string_view value, int figureLimit);
  /// "50%", cut toward zero.
  static std::string ProgressString(float progress);
  /// Seconds as "01:01", with hours in front when there are any.
  static std::string FormatTime(int time);
  /// Missing for a text that is empty or can't be read. Never fails.
  static CustomJSONObject DeserializeFromStringToZellJson(std::string_view value);
  /// Empty for an empty list.
  static std::string GetRandomValue(const std::vector<std::string>& values);
};

}  // namespace tansy

#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"

namespace tansy {

/// One subtitle. The times count from the start of playing.
struct Subtitle {
  TimeSpan StartTime;
  TimeSpan EndTime;
  std::string Text;
};

/// Reads subtitles in SubRip form. Each is a number, a line with both times and no
/// blanks, and the text up to an empty line; what does not fit is skipped.
class SubRipParser {
 public:
  /// In the order of the text. No text at all raises an ArgumentError.
  static std::vector<Subtitle> Parse(std::optional<std::string_view> text);
  /// "00:01:02,500"; anything else raises a FormatError.
  static TimeSpan ParseTimeSpan(std::string_view text);
};

}  // namespace tansy

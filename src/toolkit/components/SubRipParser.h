#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/DateTime.h"

namespace tansy {

/// A subtitle. Its times count from the start of the playback. Unused by this game.
struct Subtitle {
  TimeSpan StartTime;
  TimeSpan EndTime;
  std::string Text;
};

/// Reads subtitles in the SubRip format. Each subtitle has a number, a line like
/// "00:00:01,000-->00:00:02,500" with its start and end time, and a text that ends at an empty line. Anything
/// else is skipped. Unused by this game.
class SubRipParser {
 public:
  /// Returns the subtitles in the order in which `text` contains them. Raises an ArgumentError if `text` is
  /// nullopt.
  static std::vector<Subtitle> Parse(std::optional<std::string_view> text);
  /// Reads a time like "00:01:02,500". Raises a FormatError for anything else.
  static TimeSpan ParseTimeSpan(std::string_view text);
};

}  // namespace tansy

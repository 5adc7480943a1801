#include "toolkit/components/SubRipParser.h"

#include "base/Errors.h"

namespace tansy {

namespace {

constexpr std::string_view TimeForm = "00:00:00,000";
constexpr std::string_view Arrow = "-->";

bool IsDigit(char c) { return c >= '0' && c <= '9'; }

bool IsTime(std::string_view text) {
  if (text.size() != TimeForm.size()) return false;
  for (size_t i = 0; i < text.size(); ++i)
    if (TimeForm[i] == '0' ? !IsDigit(text[i]) : text[i] != TimeForm[i]) return false;
  return true;
}

/// Moves `at` behind the line break at this position. Returns false if there is no line break at this
/// position.
bool SkipLineEnd(std::string_view text, size_t& at) {
  const size_t end = text.substr(at).starts_with("\r\n") ? at + 2 : at + 1;
  if (at >= text.size() || text[end - 1] != '\n') return false;
  at = end;
  return true;
}

/// Reads the times and the text of a subtitle. `at` is the position right behind the subtitle's number, and
/// is moved to the end of the subtitle. Returns false if there is no valid subtitle.
bool TakeSubtitle(std::string_view text, size_t& at, Subtitle& subtitle) {
  size_t next = at;
  if (!SkipLineEnd(text, next)) return false;
  const std::string_view start = text.substr(next, TimeForm.size());
  if (!IsTime(start) || !text.substr(next += TimeForm.size()).starts_with(Arrow)) return false;
  const std::string_view end = text.substr(next += Arrow.size(), TimeForm.size());
  if (!IsTime(end) || !SkipLineEnd(text, next += TimeForm.size()) || next == text.size()) return false;

  const size_t first = next++;
  for (size_t behind; next < text.size(); ++next)
    if (behind = next; SkipLineEnd(text, behind) && (behind == text.size() || SkipLineEnd(text, behind)))
      break;
  subtitle = {SubRipParser::ParseTimeSpan(start), SubRipParser::ParseTimeSpan(end),
              std::string(text.substr(first, next - first))};
  at = next;
  return true;
}

}  // namespace

std::vector<Subtitle> SubRipParser::Parse(std::optional<std::string_view> text) {
  if (!text) throw ArgumentError("There is no text to read subtitles from.");
  std::vector<Subtitle> subtitles;
  for (size_t at = 0; at < text->size();) {
    if (!IsDigit((*text)[at++])) continue;
    while (at < text->size() && IsDigit((*text)[at])) ++at;
    if (Subtitle subtitle; TakeSubtitle(*text, at, subtitle)) subtitles.push_back(std::move(subtitle));
  }
  return subtitles;
}

TimeSpan SubRipParser::ParseTimeSpan(std::string_view text) {
  if (!IsTime(text)) throw FormatError("\"" + std::string(text) + "\" is no time of the form 00:00:00,000.");
  const auto number = [text](size_t at, size_t digits) {
    int64_t value = 0;
    for (const char c : text.substr(at, digits)) value = value * 10 + (c - '0');
    return value;
  };
  const int64_t seconds = (number(0, 2) * 60 + number(3, 2)) * 60 + number(6, 2);
  return TimeSpan(seconds * TimeSpan::TicksPerSecond + number(9, 3) * TimeSpan::TicksPerMillisecond);
}

}  // namespace tansy

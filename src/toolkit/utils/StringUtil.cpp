/*
 * Turns numbers, times and long texts into short display texts, and reads numbers and JSON with a
 * fallback instead of an error.
 */
#include "toolkit/utils/StringUtil.h"

#include <algorithm>
#include <cmath>

#include "base/Errors.h"
#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Random.h"
#include "base/Utf.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

int StringUtil::TryParseString(std::string_view value, int def) {
  TryParseInt32(value, def);
  return def;
}

std::string StringUtil::FormatXNum(int num) { return Format("X{0}", num); }

std::string StringUtil::FormatNum(int num, int figureLimit) {
  if (num < 0 || figureLimit <= 0) return Format("{0}", num);
  // The limit of 9 keeps the power within an int, as 10 to the power of 10 would not fit. A limit
  // of 6 gives 1000000, so larger numbers show as "999999+".
  const auto beyond = static_cast<int>(std::pow(10.0, std::min(figureLimit, 9)));
  if (num >= beyond) return Format("{0}+", beyond - 1);
  return Format("{0:n0}", num);
}

std::string StringUtil::FormatString(std::string_view value, int figureLimit) {
  // Compared as int, so that a negative limit counts as too small instead of huge.
  if (static_cast<int>(Utf16Length(value)) <= figureLimit) return std::string(value);
  if (figureLimit < 4) return "...";
  return Format("{0}...", Utf16Cut(value, 0, static_cast<size_t>(figureLimit) - 3));
}

std::string StringUtil::ProgressString(float progress) { return Format("{0}%", Truncate(progress * 100)); }

std::string StringUtil::FormatTime(int time) {
  // 7325 seconds give "02:05" here, and "02:02:05" with the hours.
  const std::string rest = Format("{0:00}:{1:00}", time % 3600 / 60, time % 60);
  return time >= 3600 ? Format("{0:00}:{1}", time / 3600, rest) : rest;
}

CustomJSONObject StringUtil::DeserializeFromStringToZellJson(std::string_view value) {
  if (value.empty()) return nullptr;
  try {
    return CustomJSON::Parser::Parse(value, true);
  } catch (const Error&) {
    return nullptr;
  }
}

std::string StringUtil::GetRandomValue(const std::vector<std::string>& values) {
  return values.empty() ? "" : values[static_cast<size_t>(Random::Index(values.size()))];
}

}  // namespace tansy

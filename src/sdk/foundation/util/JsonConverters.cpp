/*
 * Converts between JSON strings and dates, numbers or pairs. Each `From` takes the JSON value as
 * text and tries to parse it, with a default to fall back on; each `To` builds the text to store.
 */
#include "sdk/foundation/util/JsonConverters.h"

#include "base/Numbers.h"
#include "base/Utf.h"

namespace tansy::Osprey::Common::JsonConverter {

DateTime DateTimeOffsetString2JsonConverter::From(const Json& json) {
  DateTime value = DateTime::Min;
  // A text without a time zone is read as local time.
  DateTime::TryParse(json.ToText(), ZoneIfNone::Local, value);
  return value;
}
Json DateTimeOffsetString2JsonConverter::To(const DateTime& value) {
  return value == DateTime::Min ? "" : value.GeneralText();
}

DateTime DateTimeOffsetStringJsonConverter::From(const Json& json) {
  int64_t milliseconds = 0;
  if (!TryParseInt64(json.ToText(), milliseconds)) return DateTime::Min;
  // If the number is too large or too small for a date, `FromUnixMilliseconds` returns the last or the first
  // possible date. This function returns "no date" instead.
  const DateTime value = DateTime::FromUnixMilliseconds(milliseconds);
  // A date that was cut to the possible range has other milliseconds than those that were read.
  return value.UnixMilliseconds() == milliseconds ? value : DateTime::Min;
}
Json DateTimeOffsetStringJsonConverter::To(const DateTime& value) {
  return value == DateTime::Min ? "" : std::to_string(value.UnixMilliseconds());
}

float FloatStringJsonConverter::From(const Json& json) {
  float value = 0;
  TryParseFloat(json.ToText(), value);
  return value;
}
Json FloatStringJsonConverter::To(float value) { return NumberText(value); }

int64_t LongStringJsonConverter::From(const Json& json) {
  int64_t value = 0;
  TryParseInt64(json.ToText(), value);
  return value;
}
Json LongStringJsonConverter::To(int64_t value) { return std::to_string(value); }

IntVector2 Vector2IntStringJsonConverter::From(const Json& json) {
  const std::string text = json.ToText();
  // The text may be a JSON object such as {"x":3,"y":-4}. If x or y is missing, the check for
  // round brackets below fails and gives (0,0).
  if (text.starts_with('{')) {
    try {
      const Json object = Json::Parse(text);
      if (!object["x"].IsNull() && !object["y"].IsNull()) return {object["x"].ToInt(), object["y"].ToInt()};
    } catch (const JsonError&) {
      return {};
    }
  }
  // Since both brackets are required, the text has at least two characters, and `size() - 2` can't
  // wrap around.
  if (!text.starts_with('(') || !text.ends_with(')')) return {};
  const std::vector<std::string> parts = Split(std::string_view(text).substr(1, text.size() - 2), ",");
  IntVector2 value;
  // `value.x` may already be set when the second number fails, so a new pair is returned: "(3,a)"
  // gives (0,0), not (3,0).
  if (parts.size() != 2 || !TryParseInt32(parts[0], value.x) || !TryParseInt32(parts[1], value.y)) return {};
  return value;
}
Json Vector2IntStringJsonConverter::To(const IntVector2& value) {
  return value == IntVector2() ? "" : Format("({0},{1})", value.x, value.y);
}

}  // namespace tansy::Osprey::Common::JsonConverter

#pragma once

#include "base/Converter.h"
#include "sdk/foundation/util/IntVector2.h"

namespace tansy::Osprey::Common::JsonConverter {

// Converters for fields that the service SDK's records store as JSON strings. If a string is empty or can't
// be read, the value is 0, the pair (0,0), or `DateTime::Min` for a date. The pair (0,0) and `DateTime::Min`
// are written as an empty string.

/// A date such as "3/7/2024 4:05:09 PM +08:00". Unused by this game.
struct DateTimeOffsetString2JsonConverter : Converter<DateTimeOffsetString2JsonConverter, DateTime> {
  static DateTime From(const Json& json);
  static Json To(const DateTime& value);
};
/// A date in Unix milliseconds. Unused by this game.
struct DateTimeOffsetStringJsonConverter : Converter<DateTimeOffsetStringJsonConverter, DateTime> {
  static DateTime From(const Json& json);
  static Json To(const DateTime& value);
};
struct FloatStringJsonConverter : Converter<FloatStringJsonConverter, float> {
  static float From(const Json& json);
  static Json To(float value);
};
/// Unused by this game.
struct LongStringJsonConverter : Converter<LongStringJsonConverter, int64_t> {
  static int64_t From(const Json& json);
  static Json To(int64_t value);
};
/// A pair such as "(3,-4)". Also reads a JSON object with x and y. Unused by this game.
struct Vector2IntStringJsonConverter : Converter<Vector2IntStringJsonConverter, IntVector2> {
  static IntVector2 From(const Json& json);
  static Json To(const IntVector2& value);
};

}  // namespace tansy::Osprey::Common::JsonConverter

namespace tansy {

template <>
struct ValueTraits<Osprey::IntVector2> {
  static void Read(Osprey::IntVector2& value, const Json& json, ReadContext&) {
    if (json.IsObject())
      value = {json["x"].IsNull() ? 0 : json["x"].ToInt(), json["y"].IsNull() ? 0 : json["y"].ToInt()};
  }
  static Json Write(const Osprey::IntVector2& value) { return Json::Object{{"x", value.x}, {"y", value.y}}; }
  static bool IsEmpty(const Osprey::IntVector2& value) { return value == Osprey::IntVector2(); }
};

}  // namespace tansy

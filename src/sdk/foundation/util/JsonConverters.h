#pragma once

#include "base/Converter.h"
#include "sdk/foundation/util/IntVector2.h"

namespace tansy::Osprey::Common::JsonConverter {

// Values that the service's records keep as texts. Each writes a JSON string;
// the empty one stands for no date and for no offset. A text that does not read
// gives the empty value, never an error. This game's records need only the one for numbers with
// fractions.

/// "3/7/2024 4:05:09 PM +08:00".
struct DateTimeOffsetString2JsonConverter : Converter<DateTimeOffsetString2JsonConverter, DateTime> {
  static DateTime From(const Json& json);
  static Json To(const DateTime& value);
};
/// Unix milliseconds.
struct DateTimeOffsetStringJsonConverter : Converter<DateTimeOffsetStringJsonConverter, DateTime> {
  static DateTime From(const Json& json);
  static Json To(const DateTime& value);
};
struct FloatStringJsonConverter : Converter<FloatStringJsonConverter, float> {
  static float From(const Json& json);
  static Json To(float value);
};
struct LongStringJsonConverter : Converter<LongStringJsonConverter, int64_t> {
  static int64_t From(const Json& json);
  static Json To(int64_t value);
};
/// "(3,-4)"; also reads an object's text with x and y.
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

#pragma once

#include "base/Converter.h"

namespace tansy {

/// Reads and writes a field of a record that holds a time as a text like "3/7/2024 4:05:09 PM +00:00". Raises
/// a JsonError for a text that is not a time.
struct UtcText : Converter<UtcText, DateTime> {
  static DateTime From(const Json& json) {
    DateTime value;
    if (!DateTime::TryParse(json.ToText(), ZoneIfNone::Utc, value))
      throw JsonError(json.Quoted() + " is no time");
    return value.ToUtc();
  }
  static Json To(const DateTime& value) { return value.ToUtc().GeneralText(); }
};

}  // namespace tansy

#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Json.h"
#include "base/Numbers.h"

namespace tansy::Osprey::Timer {

/// Conversions for `TimerService`. Unused by this game.
struct ConvertExtensions {
  /// Converts a number or a text with a number. Returns `defaultValue` for anything else.
  static double Double(const Json& obj, double defaultValue = 0) {
    TryParseDouble(obj.ToText(), defaultValue);
    return defaultValue;
  }
  /// Returns a copy of `array`, or nullopt if `array` is empty.
  static std::optional<std::vector<std::string>> ToList(const std::vector<std::string>& array) {
    return array.empty() ? std::nullopt : std::optional(array);
  }
};

}  // namespace tansy::Osprey::Timer

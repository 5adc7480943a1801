#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Json.h"
#include "base/Numbers.h"

namespace tansy::Osprey::Timer {

/// For `TimerService`, which reads what a server says about the time.
struct ConvertExtensions {
  /// The default for null and for what is no number.
  static double Double(const Json& obj, double defaultValue = 0) {
    TryParseDouble(obj.ToText(), defaultValue);
    return defaultValue;
  }
  /// None, and not an empty list, for nothing.
  static std::optional<std::vector<std::string>> ToList(const std::vector<std::string>& array) {
    return array.empty() ? std::nullopt : std::optional(array);
  }
};

}  // namespace tansy::Osprey::Timer

#include "base/Numbers.h"

#include <charconv>
#include <cmath>
#include <limits>

#include "base/Utf.h"

namespace tansy {

namespace {

/// Digits of the number in scientific form, brought into the plain or "1E+15" form.
std::string Arrange(double value, int digits) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
  if (value == 0) return "0";
  char buffer[40];
  const auto end = std::to_chars(buffer, buffer + sizeof buffer, std::abs(value), std::chars_format::scientific, digits - 1).ptr;
  const std::string_view text(buffer, static_cast<size_t>(end - buffer));
  const size_t mark = text.find('e');
  int exponent = 0;
  const std::string_view power = text.substr(mark + 1);
  std::from_chars(power.data() + (power[0] == '+'), power.data() + power.size(), exponent);

  std::string figures(text.substr(0, mark));
  std::erase(figures, '.');
  figures.erase(figures.find_last_not_of('0') + 1);
  const std::string sign = value < 0 ? "-" : "";
  if (exponent > -5 && exponent < digits) {
    if (exponent < 0) return sign + "0." + std::string(static_cast<size_t>(-exponent - 1), '0') + figures;
    const size_t whole = static_cast<size_t>(exponent) + 1;
    if (figures.size() <= whole) return sign + figures + std::string(whole - figures.size(), '0');
    return sign + figures.substr(0, whole) + "." + figures.substr(whole);
  }
  const std::string tail = std::to_string(std::abs(exponent));
  return sign + figures.substr(0, 1) + (figures.size() > 1 ? "." + figures.substr(1) : "") + (exponent < 0 ? "E-" : "E+") +
         (tail.size() < 2 ? "0" : "") + tail;
}

template <class T>
std::string Shortest(T value) {
  char buffer[64];
  return {buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr};
}

template <class T>
bool Parse(std::string_view text, T& result) {
  text = Trim(text);
  // A plus sign is ours to take, but no sign may follow it.
  if (text.starts_with('+')) {
    text.remove_prefix(1);
    if (text.starts_with('-')) return false;
  }
  T value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  result = value;
  return true;
}

template <class T>
T Saturate(double value) {
  if (std::isnan(value)) return 0;
  if (value >= static_cast<double>(std::numeric_limits<T>::max())) return std::numeric_limits<T>::max();
  if (value <= static_cast<double>(std::numeric_limits<T>::min())) return std::numeric_limits<T>::min();
  return static_cast<T>(value);
}

}  // namespace

std::string NumberText(double value) { return Arrange(value, 15); }
std::string NumberText(float value) { return Arrange(value, 7); }
std::string ExactText(double value) { return Shortest(value); }
std::string ExactText(float value) { return Shortest(value); }

bool TryParseInt32(std::string_view text, int32_t& result) { return Parse(text, result); }
bool TryParseInt64(std::string_view text, int64_t& result) { return Parse(text, result); }
bool TryParseFloat(std::string_view text, float& result) { return Parse(text, result); }
bool TryParseDouble(std::string_view text, double& result) { return Parse(text, result); }

bool TryParseBool(std::string_view text, bool& result) {
  text = Trim(text);
  const bool yes = EqualsIgnoringCase(text, "true");
  if (!yes && !EqualsIgnoringCase(text, "false")) return false;
  result = yes;
  return true;
}

int32_t RoundToInt(double value) { return Saturate<int32_t>(std::nearbyint(value)); }
int64_t RoundToLong(double value) { return Saturate<int64_t>(std::nearbyint(value)); }
int32_t Truncate(double value) { return Saturate<int32_t>(value); }
int32_t Ceiling(double value) { return Saturate<int32_t>(std::ceil(value)); }
int32_t Floor(double value) { return Saturate<int32_t>(std::floor(value)); }

}  // namespace tansy

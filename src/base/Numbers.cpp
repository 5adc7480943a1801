#include "base/Numbers.h"

#include <charconv>
#include <cmath>
#include <limits>
#include <optional>

#include "base/Utf.h"

namespace tansy {

namespace {

/// Converts a number from the notation of `std::to_chars`, such as "-1.2500e+02". Returns plain notation,
/// such as "-125", if the exponent is above -5 and below `limit`, otherwise a form like "1.25E+20".
std::string Arrange(std::string_view scientific, int limit) {
  const size_t mark = scientific.find('e');
  std::string text(scientific.substr(0, mark));
  if (text.find('.') != std::string::npos) text.erase(text.find_last_not_of('0') + 1);
  if (text.ends_with('.')) text.pop_back();

  const std::string_view power = scientific.substr(mark + 2);
  int exponent = 0;
  std::from_chars(power.data(), power.data() + power.size(), exponent);
  const bool isSmall = scientific[mark + 1] == '-';
  if (exponent >= (isSmall ? 5 : limit)) return text.append(isSmall ? "E-" : "E+").append(power);

  const size_t first = text.starts_with('-') ? 1 : 0;
  std::erase(text, '.');
  if (isSmall) return text.insert(first, "0." + std::string(static_cast<size_t>(exponent) - 1, '0'));
  const size_t point = first + static_cast<size_t>(exponent) + 1;
  if (text.size() <= point) return text.append(point - text.size(), '0');
  return text.insert(point, ".");
}

/// Formats a number much faster than `std::to_chars`. Returns nullopt for very large numbers and for those
/// with more than three decimals; both are rare in the game.
std::optional<std::string> ShortText(double value) {
  constexpr double TooLarge = 1e9;
  const double size = std::abs(value);
  if (size >= TooLarge) return std::nullopt;
  const auto thousandths = static_cast<int64_t>(size * 1000 + 0.5);
  if (static_cast<double>(thousandths) / 1000 != size) return std::nullopt;
  char buffer[20];
  char* end = buffer;
  if (value < 0) *end++ = '-';
  end = std::to_chars(end, buffer + sizeof buffer, thousandths / 1000).ptr;
  if (int64_t rest = thousandths % 1000) {
    *end++ = '.';
    for (int64_t unit = 100; rest; rest %= unit, unit /= 10) *end++ = static_cast<char>('0' + rest / unit);
  }
  return std::string(buffer, end);
}

/// Formats a number. `precision` is the number of decimals in scientific notation; without it, the text has
/// as many decimals as are needed to read back the same number. Numbers with more than `limit` digits before
/// the decimal point get a form like "1.25E+20".
template <class T, class... Precision>
std::string RealText(T value, int limit, Precision... precision) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value > 0 ? "Infinity" : "-Infinity";
  if (value == 0) return "0";
  if constexpr (std::is_same_v<T, double>)
    if (std::optional<std::string> text = ShortText(value)) return *std::move(text);
  char buffer[40];
  const auto end =
      std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::scientific, precision...).ptr;
  return Arrange({buffer, end}, limit);
}

/// Whether a parsed number is accepted: it is neither NaN nor infinite.
template <class T>
bool IsUsable(T value) {
  if constexpr (std::is_floating_point_v<T>)
    return std::isfinite(value);
  else
    return true;
}

template <class T>
bool Parse(std::string_view text, T& result) {
  text = Trim(text);
  // std::from_chars rejects a plus sign, so it is skipped here. No other sign may follow it.
  if (text.starts_with('+')) {
    text.remove_prefix(1);
    if (text.starts_with('-')) return false;
  }
  T value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size() || !IsUsable(value)) return false;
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

std::string NumberText(double value) { return RealText(value, 15, 14); }
std::string NumberText(float value) { return RealText(value, 7, 6); }
std::string ExactText(double value) { return RealText(value, 15); }
std::string ExactText(float value) { return RealText(value, 15); }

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

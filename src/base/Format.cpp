/*
 * Expands the placeholders of a pattern. `FormatList` scans the pattern once, copies literal
 * characters and hands the part after the colon to `FormatArgument::Text`, which picks a notation
 * by the kind of the value and the first character of the form. Inserted text is not scanned
 * again, so braces in an argument stay as they are.
 */
#include "base/Format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "base/Errors.h"
#include "base/Numbers.h"

namespace tansy {

namespace {

/// The most digits that a placeholder such as "{0:f2}" can ask for. Translated texts have placeholders, too,
/// and a typing error in them could otherwise produce a huge text.
constexpr int MostDigits = 50;

std::string Fixed(double value, int decimals) {
  // The longest result has a sign, 309 digits, a point and 50 decimals: 361 characters, which fit
  // into 308 + 50 + 5 = 363.
  char buffer[std::numeric_limits<double>::max_exponent10 + MostDigits + 5];
  const auto end =
      std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::fixed, decimals).ptr;
  std::string text(buffer, end);
  // A small negative number can round to "-0.00"; drop its sign.
  if (text.starts_with('-') && text.find_first_not_of("-0.") == std::string::npos) text.erase(0, 1);
  return text;
}

std::string Grouped(std::string text) {
  const size_t first = text.starts_with('-') ? 1 : 0;
  // Steps left from the point, or from the end if there is none: "1234567.5" gets a comma at index
  // 4, then at 1. A comma needs a digit before it, so "-123" stays.
  for (size_t i = std::min(text.find('.'), text.size()); i > first + 3; i -= 3) text.insert(i - 3, ",");
  return text;
}

std::string Padded(int64_t value, size_t digits) {
  // Negates in unsigned arithmetic, since the smallest int64_t has no positive counterpart. The
  // sign is not counted as a digit: -7 with two digits gives "-07".
  std::string text = std::to_string(value < 0 ? -static_cast<uint64_t>(value) : static_cast<uint64_t>(value));
  if (text.size() < digits) text.insert(0, digits - text.size(), '0');
  return value < 0 ? "-" + text : text;
}

}  // namespace

std::string FormatArgument::Text(std::string_view form) const {
  switch (kind_) {
    case Kind::Text:
      return std::string(text_);
    case Kind::Bool:
      return whole_ ? "True" : "False";
    default:
      break;
  }
  const double real = kind_ == Kind::Whole ? static_cast<double>(whole_) : real_;
  const int64_t whole = kind_ == Kind::Whole ? whole_ : RoundToLong(std::round(real_));
  if (form.empty()) {
    if (kind_ == Kind::Whole) return std::to_string(whole_);
    return kind_ == Kind::Single ? NumberText(static_cast<float>(real_)) : NumberText(real_);
  }
  if (!std::isfinite(real)) return NumberText(real);
  // Stays -1 if no number follows the letter, so that each form can choose its default: "f" gives
  // two decimals, "d" at least one digit.
  int digits = -1;
  std::from_chars(form.data() + 1, form.data() + form.size(), digits);
  digits = std::min(digits, MostDigits);
  switch (form[0]) {
    case 'f':
    case 'F':
      return Fixed(real, digits < 0 ? 2 : digits);
    case 'n':
    case 'N':
      // Avoids the detour through double, which would change digits of whole numbers above 2^53.
      if (kind_ == Kind::Whole && digits == 0) return Grouped(std::to_string(whole_));
      return Grouped(Fixed(real, digits < 0 ? 2 : digits));
    case 'd':
    case 'D':
      return Padded(whole, static_cast<size_t>(std::max(digits, 1)));
    case 'x':
    case 'X': {
      char buffer[20];
      std::string text(buffer,
                       std::to_chars(buffer, buffer + sizeof buffer, static_cast<uint64_t>(whole), 16).ptr);
      if (static_cast<int>(text.size()) < digits)
        text.insert(0, static_cast<size_t>(digits) - text.size(), '0');
      return text;
    }
    default:
      break;
  }
  // A form of only "#" and "0" asks for as many digits as it has zeros: "00" for two.
  const size_t zeros = form.find_first_not_of("#0") == std::string_view::npos
                           ? static_cast<size_t>(std::count(form.begin(), form.end(), '0'))
                           : 0;
  if (zeros) return Padded(whole, zeros);
  throw FormatError("Numbers have no form \"" + std::string(form) + "\".");
}

std::string FormatList(std::string_view pattern, std::initializer_list<FormatArgument> arguments) {
  std::string text;
  for (size_t i = 0; i < pattern.size(); ++i) {
    const char c = pattern[i];
    if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
      text += c;
      ++i;
      continue;
    }
    if (c != '{') {
      text += c;
      continue;
    }
    const size_t end = pattern.find('}', i);
    const std::string_view inner = end == std::string_view::npos ? "" : pattern.substr(i + 1, end - i - 1);
    const size_t colon = std::min(inner.find(':'), inner.size());
    size_t index = 0;
    const auto [rest, error] = std::from_chars(inner.data(), inner.data() + colon, index);
    // The index must fill everything before the colon, so "{}" and "{0a}" raise the error. So does
    // a "{" that is never closed, because `inner` is empty then; `end` is therefore a real
    // position below.
    if (error != std::errc() || rest != inner.data() + colon || index >= arguments.size())
      throw FormatError("\"" + std::string(pattern) + "\" asks for an argument that was not given.");
    text += (arguments.begin() + index)->Text(inner.substr(std::min(colon + 1, inner.size())));
    i = end;
  }
  return text;
}

}  // namespace tansy

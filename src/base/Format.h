#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

namespace tansy {

class FormatArgument {
 public:
  FormatArgument(std::string_view text) : kind_(Kind::Text), text_(text) {}
  FormatArgument(const std::string& text) : kind_(Kind::Text), text_(text) {}
  FormatArgument(const char* text) : kind_(Kind::Text), text_(text ? text : "") {}
  FormatArgument(bool value) : kind_(Kind::Bool), whole_(value) {}
  FormatArgument(float value) : kind_(Kind::Single), real_(value) {}
  FormatArgument(double value) : kind_(Kind::Double), real_(value) {}
  template <std::integral T>
  FormatArgument(T value) : kind_(Kind::Whole), whole_(static_cast<int64_t>(value)) {}

  /// Returns the value as text. `form` is the part after ":" in a placeholder such as "{0:f2}". If it is
  /// empty, the default form is used.
  std::string Text(std::string_view form) const;

 private:
  enum class Kind { Text, Bool, Whole, Single, Double };
  Kind kind_;
  std::string_view text_;
  int64_t whole_ = 0;
  double real_ = 0;
};

std::string FormatList(std::string_view pattern, std::initializer_list<FormatArgument> arguments);

/// Replaces the placeholders of a pattern: Format("{0}/{1}", 3, 5) returns "3/5". "{{" and "}}" stand for
/// braces. Raises a FormatError if a placeholder has no argument. Numbers look the same in every language. A
/// number can have a form, as in "{0:f2}":
///   f2      two decimals: 1234.50
///   n1      one decimal, thousands separated: 1,234.5
///   #0      rounded to a whole number, halves away from zero
///   00, d2  a whole number with at least two digits: 07
///   x2      hexadecimal with at least two digits: 0f
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
  return FormatList(pattern, {FormatArgument(arguments)...});
}

}  // namespace tansy

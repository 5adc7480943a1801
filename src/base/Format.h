#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

namespace tansy {

/// One value handed to Format.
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

  /// The value in the form that stands behind ":" in the pattern; empty for none.
  std::string Text(std::string_view form) const;

 private:
  enum class Kind { Text, Bool, Whole, Single, Double };
  Kind kind_;
  std::string_view text_;
  int64_t whole_ = 0;
  double real_ = 0;
};

std::string FormatList(std::string_view pattern, std::initializer_list<FormatArgument> arguments);

/// Format("{0}/{1}", 3, 5) gives "3/5". Forms: "f2" fixed decimals, "n1"
/// grouped with ties to even, "#0" whole with halves away from zero, "00"
/// zero-padded, "d2" the same, "x2" hexadecimal. "{{" is a brace. A number
/// without an argument raises a FormatError.
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
  return FormatList(pattern, {FormatArgument(arguments)...});
}

}  // namespace tansy

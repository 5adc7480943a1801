#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "base/Format.h"
#include "base/Members.h"

namespace tansy {

/// A text that can be translated again after the language has changed, with `UpdateText`. `Texts::Get`
/// returns a Wording. Combining Wordings with `+` or Format gives a Wording, too. A conversion to
/// `std::string` gives a text that can't be translated again.
class Wording {
 public:
  Wording() = default;
  /// Creates a text that is the same in every language.
  Wording(std::string text) : text_(std::move(text)) {}
  Wording(std::string_view text) : text_(text) {}
  Wording(const char* text) : text_(text) {}
  /// Creates a text from the result of `write`, which is called again after each change of the language.
  explicit Wording(std::function<std::string()> write) : text_(write()), write_(std::move(write)) {}

  operator const std::string&() const { return text_; }
  const std::string& Text() const { return text_; }
  bool empty() const { return text_.empty(); }
  /// Returns the text in the current language. Unlike `UpdateText`, doesn't change this object.
  std::string CurrentText() const { return write_ ? write_() : text_; }
  void UpdateText() {
    if (write_) text_ = write_();
  }

  friend Wording operator+(const Wording& first, const Wording& second) {
    if (!first.write_ && !second.write_) return first.text_ + second.text_;
    return Wording([first, second] { return first.CurrentText() + second.CurrentText(); });
  }
  Wording& operator+=(const Wording& more) { return *this = *this + more; }
  friend bool operator==(const Wording& one, const Wording& other) { return one.text_ == other.text_; }

 private:
  std::string text_;
  std::function<std::string()> write_;
};

/// Like Format, for a pattern or arguments that are Wordings. The result is a Wording, too: if it is
/// translated again, so are its pattern and its arguments.
template <class Pattern, class... Arguments>
requires(std::same_as<Pattern, Wording> || (std::same_as<Arguments, Wording> || ...)) Wording
    Format(const Pattern& pattern, const Arguments&... arguments) {
  const auto kept = []<class T>(const T& value) {
    if constexpr (std::is_arithmetic_v<T>)
      return value;
    else
      return Wording(value);
  };
  const auto anew = []<class T>(const T& value) {
    if constexpr (std::is_arithmetic_v<T>)
      return value;
    else
      return value.CurrentText();
  };
  return Wording([anew, pattern = kept(pattern), ... arguments = kept(arguments)] {
    return Format(std::string_view(pattern.CurrentText()), anew(arguments)...);
  });
}

/// Reads and writes a Wording as a plain text in templates and data assets.
template <>
struct ValueTraits<Wording> {
  static void Read(Wording& words, const Json& json, ReadContext& context) {
    std::string text = words;
    ValueTraits<std::string>::Read(text, json, context);
    words = Wording(std::move(text));
  }
  static Json Write(const Wording& words) { return words.Text(); }
  static bool IsEmpty(const Wording& words) { return words.empty(); }
};

}  // namespace tansy

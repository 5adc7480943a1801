#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "base/Errors.h"

namespace tansy {

/// Raised if a text is not valid JSON, or if a value does not convert to the requested type.
struct JsonError : Error {
  using Error::Error;
};

struct JsonMember;

/// A JSON value: null, bool, whole number (64 bits, exact), real number, text, list, or object with its
/// members in order. Used by records (Members.h), templates and data assets. Configuration tables use a more
/// lenient dialect of JSON. They must be read with `CustomJSON`, not with `Json`.
///
/// The game doesn't use nlohmann-json, which is installed for a test: nearly all source files include this
/// header, and that library would add more than a second to the compilation of each.
class Json {
 public:
  using List = std::vector<Json>;
  using Object = std::vector<JsonMember>;

  // These functions are defined in Json.cpp. Otherwise, the compiler would generate them again in every
  // source file that includes this header, which nearly all source files do.
  Json() noexcept;
  Json(const Json& other);
  Json(Json&& other) noexcept;
  Json& operator=(const Json& other);
  Json& operator=(Json&& other) noexcept;
  ~Json();

  Json(std::nullptr_t) : Json() {}
  Json(double value);
  Json(float value);
  /// Creates a number, or a JSON bool if T is bool.
  template <std::integral T>
  Json(T value) : Json(static_cast<int64_t>(value), std::is_same_v<T, bool>) {}
  Json(std::string text);
  Json(std::string_view text);
  Json(const char* text);
  Json(List list);
  Json(Object members);

  /// Reads strict JSON, except that a comma after the last member or element is allowed. Returns null for an
  /// empty string. If the text is not valid, raises a JsonError that names the line and column.
  static Json Parse(std::string_view text);

  bool IsNull() const { return std::holds_alternative<std::monostate>(value_); }
  bool IsBool() const { return std::holds_alternative<bool>(value_); }
  bool IsWhole() const { return std::holds_alternative<int64_t>(value_); }
  bool IsNumber() const { return IsWhole() || std::holds_alternative<double>(value_); }
  bool IsText() const { return std::holds_alternative<std::string>(value_); }
  bool IsList() const { return std::holds_alternative<List>(value_); }
  bool IsObject() const { return std::holds_alternative<Object>(value_); }

  // Conversions. They accept the value itself or its text: 12 and "12", true and "true". If a value does not
  // convert, they raise a JsonError.
  bool ToBool() const;
  int64_t ToLong() const;
  int32_t ToInt() const;
  double ToDouble() const;
  /// Returns a text without quotes, a number in decimal, "True" or "False" for a bool, an empty string for
  /// null, and compact JSON for a list or object.
  std::string ToText() const;
  /// Returns the value in quotes and cut to 40 characters, for error messages.
  std::string Quoted() const;

  /// Returns the number of elements of a list or of members of an object; 0 for any other value.
  size_t Count() const;
  /// Returns the elements of a list. Raises a JsonError for any other value. If this is a temporary object,
  /// the list is moved out of it and not copied.
  const List& Elements() const&;
  List& Elements() &;
  List Elements() && { return std::move(Elements()); }
  /// Returns the members of an object. Raises a JsonError for any other value.
  const Object& Members() const&;
  Object& Members() &;
  Object Members() &&;

  /// Returns the member with this name, or nullptr if there is none or this value is not an object.
  const Json* Find(std::string_view name) const;
  Json* Find(std::string_view name) { return const_cast<Json*>(std::as_const(*this).Find(name)); }
  /// Like Find, but if there is no member with exactly this name, returns one whose name differs only in the
  /// case of letters.
  const Json* FindIgnoringCase(std::string_view name) const;
  /// Returns the member with this name, or a null value if there is none.
  const Json& operator[](std::string_view name) const;
  /// Returns the element at this index, or a null value if there is none.
  const Json& operator[](size_t index) const;
  /// Adds a member, or replaces its value. Returns the member's value. If this JSON value is null, it first
  /// becomes an object.
  Json& Set(std::string_view name, Json value);
  bool Remove(std::string_view name);
  /// Adds an element to the end of the list. If this JSON value is null, it first becomes a list.
  void Append(Json value);

  /// Returns the JSON text in one line. Characters outside ASCII are not escaped. Real numbers get the
  /// shortest text that reads back as the same number.
  std::string Text() const;
  /// Like `Text`, but with each member and element in a line of its own.
  std::string IndentedText() const;

  friend bool operator==(const Json& a, const Json& b);

 private:
  Json(int64_t value, bool isBool);
  /// Appends the JSON text to `out`. `indent` is the current nesting depth. If it is below 0, everything is
  /// written in one line.
  void Write(std::string& out, int indent) const;

  std::variant<std::monostate, bool, int64_t, double, std::string, List, Object> value_;
};

struct JsonMember {
  std::string name;
  Json value;
  friend bool operator==(const JsonMember&, const JsonMember&) = default;
};

}  // namespace tansy

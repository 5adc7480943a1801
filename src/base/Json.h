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

/// The text is no JSON, or holds a value that does not convert.
struct JsonError : Error {
  using Error::Error;
};

struct JsonMember;

/// A JSON value: null, bool, whole number (64 bits, exact), real number, text,
/// list or object with its members in order. Used by records (Members.h),
/// templates and data assets. The game's configuration tables travel in another
/// dialect, the toolkit's `CustomJSON`; the two are never mixed.
class Json {
 public:
  using List = std::vector<Json>;
  using Object = std::vector<JsonMember>;

  // Nearly every source file includes this one, so what handles the variant stands in Json.cpp.
  Json() noexcept;
  Json(const Json& other);
  Json(Json&& other) noexcept;
  Json& operator=(const Json& other);
  Json& operator=(Json&& other) noexcept;
  ~Json();

  Json(std::nullptr_t) : Json() {}
  Json(double value);
  Json(float value);
  /// A bool stays one.
  template <std::integral T>
  Json(T value) : Json(static_cast<int64_t>(value), std::is_same_v<T, bool>) {}
  Json(std::string text);
  Json(std::string_view text);
  Json(const char* text);
  Json(List list);
  Json(Object members);

  /// Empty text and "null" read as null. Strict syntax, but a comma after the
  /// last member or element is accepted. Raises a JsonError that names the line.
  static Json Parse(std::string_view text);

  bool IsNull() const { return std::holds_alternative<std::monostate>(value_); }
  bool IsBool() const { return std::holds_alternative<bool>(value_); }
  bool IsWhole() const { return std::holds_alternative<int64_t>(value_); }
  bool IsNumber() const { return IsWhole() || std::holds_alternative<double>(value_); }
  bool IsText() const { return std::holds_alternative<std::string>(value_); }
  bool IsList() const { return std::holds_alternative<List>(value_); }
  bool IsObject() const { return std::holds_alternative<Object>(value_); }

  /// Each takes the value or its text: 12 and "12", true and "true". Raises a
  /// JsonError for anything else.
  bool ToBool() const;
  int64_t ToLong() const;
  int32_t ToInt() const;
  double ToDouble() const;
  /// The text without quotes, a number in decimal, "True" or "False", null as
  /// empty, an object or a list as compact JSON.
  std::string ToText() const;
  /// The text in quotes and cut short, for messages.
  std::string Quoted() const;

  /// Lists and objects; every other value counts 0.
  size_t Count() const;
  /// The elements of a list; a JsonError for any other value. A passing document
  /// hands them over.
  const List& Elements() const&;
  List& Elements() &;
  List Elements() && { return std::move(Elements()); }
  /// The members of an object; a JsonError for any other value.
  const Object& Members() const&;
  Object& Members() &;
  Object Members() &&;

  /// The member or element, or null when it is absent or this is no object or list.
  const Json* Find(std::string_view name) const;
  Json* Find(std::string_view name) { return const_cast<Json*>(std::as_const(*this).Find(name)); }
  /// By exact name first, then in any letter case.
  const Json* FindIgnoringCase(std::string_view name) const;
  /// The member, or null as a value when it is absent.
  const Json& operator[](std::string_view name) const;
  const Json& operator[](size_t index) const;
  /// Adds or replaces a member. Null becomes an object first.
  Json& Set(std::string_view name, Json value);
  bool Remove(std::string_view name);
  /// Adds an element. Null becomes a list first.
  void Append(Json value);

  /// Compact; non-ASCII characters as they are; real numbers in the shortest
  /// text that reads back. `Indented` puts each member in a line of its own.
  std::string Text() const;
  std::string IndentedText() const;

  friend bool operator==(const Json& a, const Json& b);

 private:
  Json(int64_t value, bool isBool);
  /// `indent` below 0 writes everything in one line.
  void Write(std::string& out, int indent) const;

  std::variant<std::monostate, bool, int64_t, double, std::string, List, Object> value_;
};

struct JsonMember {
  std::string name;
  Json value;
  friend bool operator==(const JsonMember&, const JsonMember&) = default;
};

}  // namespace tansy

#pragma once

#include <algorithm>
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

/// Reads and writes JSON text, such as configuration tables and saved records. The reader is lenient: "#" and
/// "/" begin a comment that goes to the end of the line, commas may be missing or repeated, and everything
/// after the first value is ignored. With `omitError`, most mistakes give a missing value, not an error.
class CustomJSON {
 public:
  /// The locale of numbers in JSON text, whatever the device's own locale is. Unused by this game.
  static constexpr std::string_view numberFormat = "en-US";
  /// How deep objects and arrays may be nested, for reading and writing.
  static constexpr int DeepestNesting = 512;

  static CustomJSONObject Deserialize(std::string_view jsonString, bool omitError);
  /// Returns the JSON text of a value, without line breaks and indentation. If `toUnicodeString` is true,
  /// every character outside printable ASCII is escaped. Raises an ArgumentError if the value is nested too
  /// deep, for example because it contains itself.
  static std::string Serialize(const CustomJSONObject& obj, bool toUnicodeString);

  class Parser;
  class Serializer;
};

/// Reads JSON text in a single pass.
class CustomJSON::Parser {
 public:
  enum class TOKEN {
    NONE,
    COMMENTS,
    CURLY_OPEN,
    CURLY_CLOSE,
    SQUARED_OPEN,
    SQUARED_CLOSE,
    COLON,
    COMMA,
    STRING,
    NUMBER,
    TRUE,
    FALSE,
    NULL_,
  };

  static CustomJSONObject Parse(std::string_view jsonString, bool omitError);

 private:
  Parser(std::string_view text, bool omit)
      : jsonString(text),
        omitError(omit),
        json(text.data()),
        end_(text.data() + text.size()),
        texts_(std::min<size_t>(text.size(), 16384)) {}

  CustomJSONObject ParseValue() { return ParseByToken(NextToken()); }
  CustomJSONObject ParseByToken(TOKEN token);
  CustomJSONObject ParseObject();
  CustomJSONObject ParseArray();
  CustomJSONObject ParseString(bool isValue);
  /// Moves to the next quotation mark or backslash, or to the end of the text.
  void SkipToMark();
  CustomJSONObject ParseName();
  CustomJSONObject ParseNumber();
  TOKEN NextToken();
  /// Skips commas and comments inside an object or array, and returns the type of the next token.
  TOKEN NextInside();
  std::string_view NextWord();
  void EatWhitespace();
  void EatComments();
  char16_t ReadUnit();
  [[noreturn]] void RaiseParseError() const;
  std::string GetParseErrorDetails() const;
  /// Called at the beginning of an object or array. If the nesting is too deep, raises an error or, with
  /// `omitError`, returns false.
  bool EnterNesting();

  std::string_view jsonString;
  bool omitError;
  /// The position of the next character to read.
  const char* json;
  const char* end_;
  /// The buffer in which texts with escapes are decoded. A member, so that its memory is reused.
  std::string strBuff;
  CustomJSONTexts texts_;
  int depth_ = 0;
  /// The entries of all objects that are still being read. When the end of an object is reached, its entries
  /// are moved into it all at once, so that it reserves no more memory than it needs.
  std::vector<CustomJSONDict::Entry> entries_;
  /// The elements of all arrays that are still being read. When the end of an array is reached, its elements
  /// are moved into it all at once, so that it reserves no more memory than it needs.
  std::vector<CustomJSONObject> items_;
  /// The last object that was read. If the next object has the same names in the same order, no name can
  /// occur twice, so this need not be checked again.
  CustomJSONObject row_;
  /// Guesses for the next name in an object, which save time and memory. The rows of a table have the same
  /// names in the same order, so the guess is the name that last followed the current name. The index is a
  /// hash of the current name.
  std::array<CustomJSONObject, 64> followers_;
  size_t lastName_ = 0;
};

/// Writes a value as JSON text.
class CustomJSON::Serializer {
 public:
  static std::string Serialize(const CustomJSONObject& obj, bool toUnicodeString);

 private:
  explicit Serializer(bool unicode) : toUnicodeString(unicode) {}
  void SerializeValue(const CustomJSONObject& value);
  void SerializeString(std::string_view str);
  /// Returns the escaped form of the character at `position`, and moves past the character.
  std::string Escape(std::string_view str, size_t& position) const;
  void Add(char character) {
    *Reserve(1) = character;
    ++length_;
  }
  void Add(std::string_view text);
  /// Makes room for at least `bytes` more bytes, and returns the position at which to write them.
  char* Reserve(size_t bytes) {
    if (builder.size() - length_ < bytes) builder.resize(2 * builder.size() + bytes);
    return builder.data() + length_;
  }

  bool toUnicodeString;
  /// The text that has been written so far, followed by free space.
  std::string builder;
  size_t length_ = 0;
};

}  // namespace tansy

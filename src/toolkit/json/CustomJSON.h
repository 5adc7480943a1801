#pragma once

#include <algorithm>
#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

/// Reads and writes the text form of `CustomJSONObject`: the dialect of the
/// configuration tables and saved records. The reader is lenient: "#" and "/"
/// begin a comment that goes to the end of its line, commas may be missing or
/// repeated, and nothing behind the first value is looked at. In omit-error mode
/// most mistakes give a missing value instead of an error.
class CustomJSON {
 public:
  /// Numbers are read and written by these conventions, whatever the device's are.
  static constexpr std::string_view numberFormat = "en-US";
  /// How many objects and arrays may lie in one another, in what is read and written.
  static constexpr int DeepestNesting = 512;

  static CustomJSONObject Deserialize(std::string_view jsonString, bool omitError);
  /// Compact. With the flag every character outside printable ASCII is escaped. Throws an
  /// ArgumentError for what is nested too deep, such as an object that holds itself.
  static std::string Serialize(const CustomJSONObject& obj, bool toUnicodeString);

  class Parser;
  class Serializer;
};

/// Reads one text in one pass.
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
  /// To the next quotation mark or backslash, or to the end.
  void SkipToMark();
  CustomJSONObject ParseName();
  CustomJSONObject ParseNumber();
  TOKEN NextToken();
  /// The next word inside an object or array, past commas and comments.
  TOKEN NextInside();
  std::string_view NextWord();
  void EatWhitespace();
  void EatComments();
  char16_t ReadUnit();
  [[noreturn]] void RaiseParseError() const;
  std::string GetParseErrorDetails() const;
  /// A level deeper; false, like a stray word, when there are too many.
  bool Enter();

  std::string_view jsonString;
  bool omitError;
  /// The next character to read.
  const char* json;
  const char* end_;
  /// Used again for every text that holds an escape.
  std::string strBuff;
  CustomJSONTexts texts_;
  int depth_ = 0;
  /// What the open objects and arrays hold so far, so that each is made at its final size.
  std::vector<CustomJSONDict::Entry> entries_;
  std::vector<CustomJSONObject> items_;
  /// The object that was read last.
  CustomJSONObject row_;
  /// The rows of a table have the same names in the same order. So the name that
  /// followed this one the last time is tried first, and shared when it is right.
  std::array<CustomJSONObject, 64> followers_;
  size_t lastName_ = 0;
};

/// Writes one document.
class CustomJSON::Serializer {
 public:
  static std::string Serialize(const CustomJSONObject& obj, bool toUnicodeString);

 private:
  explicit Serializer(bool unicode) : toUnicodeString(unicode) {}
  void SerializeValue(const CustomJSONObject& value);
  void SerializeString(std::string_view str);
  /// How the character at the position is written that can't stand as it is.
  std::string Escape(std::string_view str, size_t& position) const;
  void Add(char character) {
    *Room(1) = character;
    ++length_;
  }
  void Add(std::string_view text);
  /// Where the next bytes go, of which there will be no more than these.
  char* Room(size_t bytes) {
    if (builder.size() - length_ < bytes) builder.resize(2 * builder.size() + bytes);
    return builder.data() + length_;
  }

  bool toUnicodeString;
  /// Longer than what is written so far.
  std::string builder;
  size_t length_ = 0;
};

}  // namespace tansy

#include "toolkit/json/CustomJSON.h"

#include <algorithm>
#include <bit>
#include <charconv>
#include <cstring>
#include <limits>

#include "base/Errors.h"
#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "toolkit/json/EightCharacters.h"

namespace tansy {

namespace {

constexpr size_t ShownAround = 10;

bool IsWhiteSpace(char c) { return c == ' ' || c == '\n' || c == '\t' || c == '\r'; }

// The table is built at compile time. Indexing it with an unsigned byte keeps non-ASCII characters
// from giving a negative index.
constexpr auto WordBreaks = [] {
  std::array<bool, 256> breaks{};
  for (const char c : std::string_view(" \t\n\r{}[],:\"")) breaks[static_cast<unsigned char>(c)] = true;
  return breaks;
}();
bool IsWordBreak(char c) { return WordBreaks[static_cast<unsigned char>(c)]; }

/// Returns whether the word is a number like "1E+15": a digit, "E", a sign and at least two digits. The
/// writer formats large and small numbers like this. "1e5" does not count.
bool IsWrittenExponent(std::string_view word) {
  const size_t mark = word.find('E');
  if (mark != 1 || word.size() < mark + 4) return false;
  const auto areDigits = [](std::string_view text) {
    return text.find_first_not_of("0123456789") == std::string_view::npos;
  };
  return (word[mark + 1] == '+' || word[mark + 1] == '-') && areDigits(word.substr(0, mark)) &&
         areDigits(word.substr(mark + 2));
}

}  // namespace

CustomJSONObject CustomJSON::Deserialize(std::string_view jsonString, bool omitError) {
  if (!jsonString.empty()) return Parser::Parse(jsonString, omitError);
  if (omitError) return nullptr;
  throw FormatError("Invalid JSON: json string is null or empty.");
}

CustomJSONObject CustomJSON::Parser::Parse(std::string_view jsonString, bool omitError) {
  return Parser(jsonString, omitError).ParseValue();
}

// --- Tokens --------------------------------------------------------------------

void CustomJSON::Parser::EatWhitespace() {
  while (json != end_ && IsWhiteSpace(*json)) ++json;
}

void CustomJSON::Parser::EatComments() {
  while (json != end_ && *json != '\n' && *json != '\r') ++json;
}

std::string_view CustomJSON::Parser::NextWord() {
  const char* const begin = json;
  while (json != end_ && !IsWordBreak(*json)) ++json;
  return {begin, static_cast<size_t>(json - begin)};
}

// Closing brackets, commas and words are consumed here. Opening brackets, quotes, colons, numbers
// and comment marks stay in place, so the caller or the function that reads them must step over
// them.
CustomJSON::Parser::TOKEN CustomJSON::Parser::NextToken() {
  EatWhitespace();
  if (json == end_) {
    if (omitError) return TOKEN::NONE;
    RaiseParseError();
  }
  switch (*json) {
    case '#':
    case '/':
      return TOKEN::COMMENTS;
    case '{':
      return TOKEN::CURLY_OPEN;
    case '}':
      ++json;
      return TOKEN::CURLY_CLOSE;
    case '[':
      return TOKEN::SQUARED_OPEN;
    case ']':
      ++json;
      return TOKEN::SQUARED_CLOSE;
    case ':':
      return TOKEN::COLON;
    case ',':
      ++json;
      return TOKEN::COMMA;
    case '"':
      return TOKEN::STRING;
    case '-':
    case '.':
    case '0':
    case '1':
    case '2':
    case '3':
    case '4':
    case '5':
    case '6':
    case '7':
    case '8':
    case '9':
      return TOKEN::NUMBER;
    default:
      break;
  }
  const std::string_view word = NextWord();
  if (word == "false") return TOKEN::FALSE;
  if (word == "true") return TOKEN::TRUE;
  if (word == "null") return TOKEN::NULL_;
  if (omitError) return TOKEN::NONE;
  RaiseParseError();
}

// --- Values --------------------------------------------------------------------

CustomJSONObject CustomJSON::Parser::ParseByToken(TOKEN token) {
  for (; token == TOKEN::COMMENTS; token = NextToken()) EatComments();
  switch (token) {
    case TOKEN::CURLY_OPEN:
      return ParseObject();
    case TOKEN::SQUARED_OPEN:
      return ParseArray();
    case TOKEN::STRING:
      return ParseString(true);
    case TOKEN::NUMBER:
      return ParseNumber();
    case TOKEN::TRUE:
      return true;
    case TOKEN::FALSE:
      return false;
    default:
      return nullptr;
  }
}

// Steps over the opening bracket and counts the level. `depth_` grows even if the level is
// refused, because the callers lower it in both cases. The limit bounds the recursion.
bool CustomJSON::Parser::EnterNesting() {
  ++json;
  if (++depth_ <= DeepestNesting) return true;
  if (!omitError) RaiseParseError();
  return false;
}

CustomJSON::Parser::TOKEN CustomJSON::Parser::NextInside() {
  // Commas only separate and are not counted: "[1,,2,]" and "[1 2]" both give two elements. A
  // comment leads to another round, as more may follow.
  for (;;) {
    while (json != end_ && (*json == ',' || IsWhiteSpace(*json))) ++json;
    const TOKEN token = NextToken();
    if (token == TOKEN::COMMENTS)
      EatComments();
    else if (token != TOKEN::COMMA)
      return token;
  }
}

// Nested objects share the stack `entries_`, and the part from `first` on belongs to this object.
// In {"a":1,"b":{"c":2}} the inner object gets `first` = 1: the entry "a" is already on the stack,
// while the key "b" waits in a local variable. Leaving the loop before "}" gives null.
CustomJSONObject CustomJSON::Parser::ParseObject() {
  const size_t first = entries_.size();
  CustomJSONObject result;
  if (EnterNesting()) {
    for (;;) {
      const TOKEN token = NextInside();
      if (token == TOKEN::NONE) break;
      if (token == TOKEN::CURLY_CLOSE) {
        result = CustomJSONObject::CreateDict();
        result.dict()->MoveEntriesFrom(entries_, first, row_.dict());
        row_ = result;
        break;
      }
      CustomJSONObject key = ParseName();
      if ((json == end_ || *json != ':') && NextToken() != TOKEN::COLON) {
        if (!omitError) RaiseParseError();
        break;
      }
      // `NextToken` leaves a colon in place, so both ways of finding it end here.
      ++json;
      CustomJSONObject value = json != end_ && *json == '"' ? ParseString(true) : ParseValue();
      entries_.push_back({std::move(key), std::move(value)});
    }
  }
  // Removes what is left of this object, finished or not, so that the outer object finds only its
  // own entries.
  entries_.resize(first);
  --depth_;
  return result;
}

CustomJSONObject CustomJSON::Parser::ParseArray() {
  const size_t first = items_.size();
  // The iterator is computed at each use, because nested arrays may move the memory of `items_`
  // and make a stored one invalid.
  const auto begin = [&] { return items_.begin() + static_cast<std::ptrdiff_t>(first); };
  CustomJSONObject result;
  if (EnterNesting()) {
    for (;;) {
      const TOKEN token = NextInside();
      if (token == TOKEN::NONE) break;
      if (token == TOKEN::COLON) {
        // A colon is not allowed between the elements of an array, so reading the array ends here. This
        // raises an error unless `omitError` is true.
        ++json;
        if (!omitError) RaiseParseError();
        break;
      }
      if (token == TOKEN::SQUARED_CLOSE) {
        result = CustomJSONObject::CreateList();
        result.list()->items.assign(std::move_iterator(begin()), std::move_iterator(items_.end()));
        break;
      }
      CustomJSONObject value = ParseByToken(token);
      items_.push_back(std::move(value));
    }
  }
  items_.resize(first);
  --depth_;
  return result;
}

// Reads one UTF-16 unit. `from_chars` stops at the first character that is no digit, so "12G4" is
// refused: the returned pointer lies behind two digits instead of four.
char16_t CustomJSON::Parser::ReadUnit() {
  uint32_t unit = 0;
  if (end_ - json < 4 || std::from_chars(json, json + 4, unit, 16).ptr != json + 4)
    throw FormatError("A \\u escape needs four hexadecimal digits.");
  json += 4;
  return static_cast<char16_t>(unit);
}

void CustomJSON::Parser::SkipToMark() {
  for (uint64_t eight; end_ - json >= static_cast<std::ptrdiff_t>(sizeof eight); json += sizeof eight) {
    std::memcpy(&eight, json, sizeof eight);
    const uint64_t marks = EightCharacters(eight).Are('"') | EightCharacters(eight).Are('\\');
    if (marks) {
      // The lowest byte is the first character on a little-endian machine. If the lowest set bit
      // is one of 16 to 23, the mark is the third character, and two are skipped.
      json += std::countr_zero(marks) / 8;
      return;
    }
  }
  while (json != end_ && *json != '"' && *json != '\\') ++json;
}

// Without a backslash, `text` is a view into the source, and nothing is copied before
// `texts_.Make`. Otherwise `strBuff` collects decoded escapes and the plain parts between them. A
// missing closing quote raises no error: the string ends with the source.
CustomJSONObject CustomJSON::Parser::ParseString(bool) {
  if (json != end_) ++json;
  const auto skipPlain = [this] {
    const char* const begin = json;
    SkipToMark();
    return std::string_view(begin, static_cast<size_t>(json - begin));
  };
  std::string_view text = skipPlain();
  if (json != end_ && *json == '\\') {
    strBuff = text;
    char16_t high = 0;
    while (json != end_ && *json == '\\') {
      if (++json == end_) break;
      static constexpr std::string_view Marks = "\"\\/bfnrt", Meanings = "\"\\/\b\f\n\r\t";
      const char mark = *json++;
      // The two strings have the same order: "n" is at position 5 in `Marks`, and position 5 in
      // `Meanings` is the line feed.
      if (const size_t known = Marks.find(mark); known != std::string_view::npos) {
        strBuff += Meanings[known];
      } else if (mark == 'u') {
        // A character outside the Basic Multilingual Plane is written as two escapes (a surrogate pair). The
        // first one adds U+FFFD, which has 3 bytes. The second one replaces it with the whole character.
        const char16_t unit = ReadUnit();
        const bool isLow = unit >= 0xDC00 && unit < 0xE000;
        if (high && isLow) {
          strBuff.resize(strBuff.size() - 3);
          AppendCharacter(strBuff, 0x10000 + ((char32_t{high} - 0xD800) << 10) + (unit - 0xDC00));
        } else {
          AppendCharacter(strBuff, unit);
        }
        high = unit >= 0xD800 && unit < 0xDC00 ? unit : 0;
        // `high` survives only if another escape follows directly. Plain text or a different
        // escape resets it below, so two separated halves are never joined.
        if (json != end_ && *json == '\\') continue;
      } else {
        // An unknown escape, such as "\q", is skipped, including all bytes of the character after the
        // backslash.
        size_t length = 0;
        NextCharacter({json - 1, static_cast<size_t>(end_ - json) + 1}, length);
        json += length - 1;
      }
      high = 0;
      strBuff += skipPlain();
    }
    text = strBuff;
  }
  if (json != end_) ++json;
  return texts_.Make(text);
}

// Guesses the name from the one before it, because similar objects often repeat their names in the
// same order. If the source matches the guess up to the closing quote, the existing text is used
// again. Otherwise the name is read and becomes the new guess.
CustomJSONObject CustomJSON::Parser::ParseName() {
  CustomJSONObject& guess = followers_[lastName_];
  const std::string_view expected = guess.TextView();
  const size_t left = static_cast<size_t>(end_ - json);
  if (!expected.empty() && left > expected.size() + 1 && json[expected.size() + 1] == '"' &&
      std::memcmp(json + 1, expected.data(), expected.size()) == 0) {
    json += expected.size() + 2;
  } else {
    const char* const begin = json;
    guess = ParseString(false);
    // A name with escapes is not stored in `followers_`. The comparison at the beginning of this function
    // uses the raw text, in which the escapes are not decoded, so it would never find the name.
    if (static_cast<size_t>(json - begin) != guess.TextView().size() + 2)
      return std::exchange(guess, nullptr);
  }
  const std::string_view name = guess.TextView();
  // The name "id" gives 2 * 7 + 105 + 100 * 3 = 419, modulo the size of the table. Names that
  // share a place only cause wrong guesses, since the text is compared.
  lastName_ = name.empty() ? 0
                           : (name.size() * 7 + static_cast<unsigned char>(name.front()) +
                              static_cast<unsigned char>(name.back()) * 3) %
                                 followers_.size();
  return guess;
}

CustomJSONObject CustomJSON::Parser::ParseNumber() {
  const std::string_view word = NextWord();
  const std::string_view digits = word.starts_with('+') ? word.substr(1) : word;
  const char* const last = digits.data() + digits.size();
  const std::string_view unsignedDigits = digits.starts_with('-') ? digits.substr(1) : digits;
  // A point or the writer's exponent makes the number a double: "1.5" and "1E+15" are doubles,
  // "15" is an integer. "1e5" is refused below, because reading stops at the "e".
  if (digits.find('.') == std::string_view::npos && !IsWrittenExponent(unsignedDigits)) {
    int64_t value = 0;
    const auto [end, error] = std::from_chars(digits.data(), last, value);
    if (error == std::errc::result_out_of_range)
      throw RangeError("The number " + std::string(word) + " is out of range.");
    if (error != std::errc() || end != last)
      throw FormatError("\"" + std::string(word) + "\" is no whole number.");
    return value;
  }
  double value = 0;
  const auto [end, error] = std::from_chars(digits.data(), last, value);
  if (error == std::errc::result_out_of_range) {
    // The writer rounds numbers to 15 digits. The text of the largest double is therefore a little too large
    // for a double. It is recognised here, and read as the largest double again.
    constexpr double Largest = std::numeric_limits<double>::max();
    if (unsignedDigits == NumberText(Largest)) return digits.starts_with('-') ? -Largest : Largest;
    throw RangeError("The number " + std::string(word) + " is out of range.");
  }
  if (error != std::errc() || end != last) throw FormatError("\"" + std::string(word) + "\" is no number.");
  return value;
}

// --- Errors --------------------------------------------------------------------

void CustomJSON::Parser::RaiseParseError() const {
  throw FormatError("Invalid JSON: " + GetParseErrorDetails());
}

// Gives line and column, counted from 1 in UTF-16 units, and the text around the position without
// leaving its line.
std::string CustomJSON::Parser::GetParseErrorDetails() const {
  const std::u16string text = Utf16Units(jsonString);
  const size_t position = Utf16Length({jsonString.data(), static_cast<size_t>(json - jsonString.data())});
  size_t line = 1, lineStart = 0;
  for (size_t i = 0; i < position; ++i) {
    const bool isBreak = text[i] == '\n' || text[i] == '\r';
    if (!isBreak) continue;
    // "\r\n" counts as one break, because the "\r" has already raised the line number.
    if (!(text[i] == '\n' && i > 0 && text[i - 1] == '\r')) ++line;
    lineStart = i + 1;
  }
  // The inner minimum keeps the unsigned subtraction from wrapping around: position 4 gives 4 - 4
  // = 0.
  const size_t begin = std::max(lineStart, position - std::min(position, ShownAround));
  const size_t end = std::min({text.find_first_of(u"\r\n", position), position + ShownAround, text.size()});
  return Format("({0}:{1}) ", line, position - lineStart + 1) +
         FromUtf16(std::u16string_view(text).substr(begin, end - begin));
}

}  // namespace tansy

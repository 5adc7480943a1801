/*
 * Writes a value as JSON text without white space, in two passes. `LengthOf` walks through the
 * value first, to estimate the size of `builder` and to refuse nesting that is too deep.
 * `SerializeValue` then walks through it again and writes. `length_` is the end of the written
 * text, while `builder` may be longer, so the writing functions keep `length_` up to date and the
 * last step cuts off the rest.
 */
#include "toolkit/json/CustomJSON.h"

#include <charconv>
#include <cmath>
#include <cstring>

#include "base/Errors.h"
#include "base/Utf.h"
#include "toolkit/json/EightCharacters.h"

namespace tansy {

namespace {

/// The characters that are never escaped, whether `toUnicodeString` is set or not.
constexpr auto PlainCharacters = [] {
  // Bytes from 127 on are not plain, so characters beyond ASCII go through `Escape` as well.
  std::array<bool, 256> plain{};
  for (size_t c = 32; c < 127; ++c) plain[c] = c != '"' && c != '\\';
  return plain;
}();

/// Returns whether none of the eight characters has to be escaped.
bool ArePlain(EightCharacters eight) {
  constexpr char Delete = 127;
  return !(eight.AreBelowOrForeign(' ') | eight.Are('"') | eight.Are('\\') | eight.Are(Delete));
}

/// Estimates the length of the JSON text: exact or slightly too large if nothing has to be escaped. Reserving
/// the memory first is faster than letting a large text grow. Raises an ArgumentError if the value is nested
/// too deep, so that the writer need not check the depth.
size_t LengthOf(const CustomJSONObject& value, int level = 0) {
  constexpr size_t Brackets = 2, LongNumber = 24;
  if (value.isText()) return value.TextView().size() + Brackets;
  if (level == CustomJSON::DeepestNesting && (value.isList() || value.isDict()))
    throw ArgumentError("A value that holds itself, or is nested too deep, can't be written.");
  size_t length = Brackets;
  if (const CustomJSONList* list = value.list()) {
    for (const CustomJSONObject& item : *list) length += LengthOf(item, level + 1) + 1;
  } else if (const CustomJSONDict* dict = value.dict()) {
    // The 4 covers the two quotes of the key, the colon and the comma.
    for (const CustomJSONDict::Entry& entry : *dict)
      length += entry.Key().size() + LengthOf(entry.value, level + 1) + 4;
  } else {
    length = LongNumber;
  }
  return length;
}

}  // namespace

std::string CustomJSON::Serialize(const CustomJSONObject& obj, bool toUnicodeString) {
  return Serializer::Serialize(obj, toUnicodeString);
}

std::string CustomJSON::Serializer::Serialize(const CustomJSONObject& obj, bool toUnicodeString) {
  Serializer serializer(toUnicodeString);
  serializer.builder.resize(LengthOf(obj));
  serializer.SerializeValue(obj);
  serializer.builder.resize(serializer.length_);
  // A member isn't moved on return by itself, so `std::move` saves copying the whole text.
  return std::move(serializer.builder);
}

void CustomJSON::Serializer::Add(std::string_view text) {
  std::copy(text.begin(), text.end(), Reserve(text.size()));
  length_ += text.size();
}

void CustomJSON::Serializer::SerializeValue(const CustomJSONObject& value) {
  if (value.isText()) {
    SerializeString(value.TextView());
  } else if (value.isNull() || (value.isDouble() && !std::isfinite(value.d()))) {
    // NaN and infinity are written as null, because any other text for them would make the whole document
    // unreadable.
    Add("null");
  } else if (value.isBool()) {
    Add(value.b() ? "true" : "false");
  } else if (const CustomJSONList* list = value.list()) {
    Add('[');
    for (const CustomJSONObject& item : *list) {
      // Comparing addresses finds the first element without a counter. `front` is only reached if
      // the list has one.
      if (&item != &list->items.front()) Add(',');
      SerializeValue(item);
    }
    Add(']');
  } else if (const CustomJSONDict* dict = value.dict()) {
    Add('{');
    for (const CustomJSONDict::Entry& entry : *dict) {
      if (&entry != &*dict->begin()) Add(',');
      SerializeString(entry.Key());
      Add(':');
      SerializeValue(entry.value);
    }
    Add('}');
  } else if (value.isInteger()) {
    // The smallest 64-bit integer has 19 digits and a sign.
    constexpr size_t LongestInteger = 20;
    char* const out = Reserve(LongestInteger);
    length_ = static_cast<size_t>(std::to_chars(out, out + LongestInteger, value.l()).ptr - builder.data());
  } else {
    Add(value.s());
  }
}

// Copies eight bytes at a time while all are plain, otherwise single bytes up to the one that
// needs `Escape`. The first reservation is enough if nothing is escaped.
void CustomJSON::Serializer::SerializeString(std::string_view str) {
  char* out = Reserve(str.size() + 2);
  *out++ = '"';
  for (size_t i = 0; i < str.size();) {
    for (uint64_t eight; i + sizeof eight <= str.size(); i += sizeof eight, out += sizeof eight) {
      std::memcpy(&eight, str.data() + i, sizeof eight);
      if (!ArePlain(EightCharacters(eight))) break;
      std::memcpy(out, &eight, sizeof eight);
    }
    if (i == str.size()) break;
    if (PlainCharacters[static_cast<unsigned char>(str[i])]) {
      *out++ = str[i++];
      continue;
    }
    const std::string written = Escape(str, i);
    // `length_` must be current before `Reserve`, and `out` is taken anew because growing may move
    // the text. The room covers the escape, the rest of `str` and the closing quote.
    length_ = static_cast<size_t>(out - builder.data());
    out = Reserve(written.size() + str.size() - i + 1);
    out = std::copy(written.begin(), written.end(), out);
  }
  *out++ = '"';
  length_ = static_cast<size_t>(out - builder.data());
}

// Moves `position` behind the character, which may have several bytes. The loop in
// `SerializeString` relies on this to get on.
std::string CustomJSON::Serializer::Escape(std::string_view str, size_t& position) const {
  static constexpr std::string_view Escaped = "\b\t\n\f\r\"\\", Marks = "btnfr\"\\";
  static constexpr std::string_view Digits = "0123456789abcdef";
  if (const size_t known = Escaped.find(str[position]); known != std::string_view::npos) {
    ++position;
    return {'\\', Marks[known]};
  }
  std::string written;
  const char32_t character = NextCharacter(str, position);
  const auto writeUnit = [&written](char32_t unit) {
    written += "\\u";
    for (int shift = 12; shift >= 0; shift -= 4) written += Digits[unit >> shift & 15];
  };
  if (!toUnicodeString) {
    AppendCharacter(written, character);
  } else if (character > 0xFFFF) {
    // U+1F600 leaves 0xF600 after the subtraction. Its upper bits, 0x3D, give d83d, and its lower
    // ten, 0x200, give de00.
    writeUnit(0xD800 + ((character - 0x10000) >> 10));
    writeUnit(0xDC00 + ((character - 0x10000) & 0x3FF));
  } else {
    writeUnit(character);
  }
  return written;
}

}  // namespace tansy

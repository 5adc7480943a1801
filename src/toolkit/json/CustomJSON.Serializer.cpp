#include "toolkit/json/CustomJSON.h"

#include <cmath>

#include "base/Utf.h"

namespace tansy {

namespace {

/// What stands in a text as it is, with the unicode flag and without.
constexpr auto PlainCharacters = [] {
  std::array<bool, 256> plain{};
  for (size_t c = 32; c < 127; ++c) plain[c] = c != '"' && c != '\\';
  return plain;
}();

}  // namespace

std::string CustomJSON::Serialize(const CustomJSONObject& obj, bool toUnicodeString) {
  return Serializer::Serialize(obj, toUnicodeString);
}

std::string CustomJSON::Serializer::Serialize(const CustomJSONObject& obj, bool toUnicodeString) {
  Serializer serializer(toUnicodeString);
  serializer.SerializeValue(obj);
  return std::move(serializer.builder);
}

void CustomJSON::Serializer::SerializeValue(const CustomJSONObject& value) {
  if (value.isText()) {
    SerializeString(value.TextView());
  } else if (value.isNull() || (value.isDouble() && !std::isfinite(value.d()))) {
    // What is no number has no text that reads again; it would cost the record around it.
    builder += "null";
  } else if (value.isBool()) {
    builder += value.b() ? "true" : "false";
  } else if (const CustomJSONList* list = value.list()) {
    builder += '[';
    for (const CustomJSONObject& item : *list) {
      if (&item != &list->items.front()) builder += ',';
      SerializeValue(item);
    }
    builder += ']';
  } else if (const CustomJSONDict* dict = value.dict()) {
    builder += '{';
    for (const CustomJSONDict::Entry& entry : *dict) {
      if (&entry != &*dict->begin()) builder += ',';
      SerializeString(entry.Key());
      builder += ':';
      SerializeValue(entry.value);
    }
    builder += '}';
  } else {
    builder += value.s();
  }
}

void CustomJSON::Serializer::SerializeString(std::string_view str) {
  static constexpr std::string_view Escaped = "\b\t\n\f\r\"\\", Marks = "btnfr\"\\";
  static constexpr std::string_view Digits = "0123456789abcdef";
  const auto writeUnit = [this](char32_t unit) {
    builder += "\\u";
    for (int shift = 12; shift >= 0; shift -= 4) builder += Digits[unit >> shift & 15];
  };
  builder += '"';
  for (size_t i = 0; i < str.size();) {
    const size_t begin = i;
    while (i < str.size() && PlainCharacters[static_cast<unsigned char>(str[i])]) ++i;
    builder.append(str.substr(begin, i - begin));
    if (i == str.size()) break;
    if (const size_t known = Escaped.find(str[i]); known != std::string_view::npos) {
      builder += '\\';
      builder += Marks[known];
      ++i;
      continue;
    }
    const char32_t character = NextCharacter(str, i);
    if (!toUnicodeString) {
      AppendCharacter(builder, character);
    } else if (character > 0xFFFF) {
      writeUnit(0xD800 + ((character - 0x10000) >> 10));
      writeUnit(0xDC00 + ((character - 0x10000) & 0x3FF));
    } else {
      writeUnit(character);
    }
  }
  builder += '"';
}

}  // namespace tansy

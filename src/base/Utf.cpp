/*
 * Converts between UTF-8 and UTF-16 and does simple work on text, such as trimming, splitting and
 * replacing. The Unicode functions that take UTF-8 decode it through `NextCharacter`, and those
 * that return UTF-8 encode it through `AppendCharacter`, so invalid input becomes U+FFFD in the
 * same way throughout. The remaining functions work on bytes and leave invalid ones as they are.
 * No state is kept between calls.
 */
#include "base/Utf.h"

#include <algorithm>

namespace tansy {

namespace {

constexpr char32_t Replacement = 0xFFFD;

// Bytes of multi-byte UTF-8 characters lie outside the ASCII letter ranges, so they pass through
// unchanged.
char Lower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c; }
char Upper(char c) { return c >= 'a' && c <= 'z' ? static_cast<char>(c - 32) : c; }

}  // namespace

// `position` must be less than the size of `text`. It first moves by one byte and passes the rest
// of a character only once that is valid. After an error, reading therefore resumes at the very
// next byte: E2 82 41 gives U+FFFD, U+FFFD, "A".
char32_t NextCharacter(std::string_view text, size_t& position) {
  const auto byte = [text](size_t i) { return static_cast<unsigned char>(text[i]); };
  const unsigned char first = byte(position++);
  if (first < 0x80) return first;
  // The first byte tells how many bytes follow. 0x80 to 0xBF can't begin a character, and 0xC0 and
  // 0xC1 could only begin overlong forms, so these give 0.
  const int more = first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : 0;
  if (!more || first >= 0xF5) return Replacement;
  char32_t character = first & (0x3F >> more);
  size_t next = position;
  for (int i = 0; i < more; ++i, ++next) {
    if (next >= text.size() || (byte(next) & 0xC0) != 0x80) return Replacement;
    character = character << 6 | (byte(next) & 0x3F);
  }
  // Rejects characters written with more bytes than they need, indexed by `more`: E0 80 80 decodes
  // to 0, which is below 0x800.
  static constexpr char32_t Smallest[] = {0, 0x80, 0x800, 0x10000};
  if (character < Smallest[more] || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000))
    return Replacement;
  position = next;
  return character;
}

void AppendCharacter(std::string& text, char32_t c) {
  if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) c = Replacement;
  const auto add = [&text](char32_t byte) { text.push_back(static_cast<char>(byte)); };
  if (c < 0x80) {
    add(c);
    return;
  }
  // For example, U+20AC takes the three-byte path and becomes E2 82 AC.
  if (c < 0x800) {
    add(0xC0 | c >> 6);
  } else {
    if (c < 0x10000) {
      add(0xE0 | c >> 12);
    } else {
      add(0xF0 | c >> 18);
      add(0x80 | (c >> 12 & 0x3F));
    }
    add(0x80 | (c >> 6 & 0x3F));
  }
  add(0x80 | (c & 0x3F));
}

std::string ValidUtf8(std::string_view text) {
  std::string valid;
  valid.reserve(text.size());
  for (size_t i = 0; i < text.size();) AppendCharacter(valid, NextCharacter(text, i));
  return valid;
}

size_t Utf16Length(std::string_view text) {
  size_t length = 0;
  for (size_t i = 0; i < text.size();) length += NextCharacter(text, i) > 0xFFFF ? 2 : 1;
  return length;
}

std::string Utf16Cut(std::string_view text, size_t start, size_t count) {
  // `count` is npos by default, so a plain sum could wrap around to a small number.
  const size_t end = count > std::string::npos - start ? std::string::npos : start + count;
  std::string cut;
  size_t unit = 0;
  for (size_t i = 0; i < text.size() && unit < end;) {
    const char32_t character = NextCharacter(text, i);
    const size_t units = character > 0xFFFF ? 2 : 1;
    // With `start` 0 and `count` 2, "a😀b" gives "a", because the emoji takes units 1 and 2 and
    // would end at 3.
    if (unit >= start && unit + units <= end) AppendCharacter(cut, character);
    unit += units;
  }
  return cut;
}

std::u16string Utf16Units(std::string_view text) {
  std::u16string units;
  units.reserve(text.size());
  for (size_t i = 0; i < text.size();) {
    const char32_t character = NextCharacter(text, i);
    if (character > 0xFFFF) {
      // U+1F600 minus 0x10000 is 0xF600, whose upper and lower ten bits give D83D and DE00.
      units.push_back(static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10)));
      units.push_back(static_cast<char16_t>(0xDC00 + ((character - 0x10000) & 0x3FF)));
    } else {
      units.push_back(static_cast<char16_t>(character));
    }
  }
  return units;
}

std::string FromUtf16(std::u16string_view units) {
  std::string text;
  for (size_t i = 0; i < units.size(); ++i) {
    const char32_t unit = units[i];
    const bool pair = unit >= 0xD800 && unit < 0xDC00 && i + 1 < units.size() && units[i + 1] >= 0xDC00 &&
                      units[i + 1] < 0xE000;
    // `++i` skips the second half of a pair. A lone surrogate goes in unchanged, and
    // `AppendCharacter` replaces it.
    AppendCharacter(text, pair ? 0x10000 + ((unit - 0xD800) << 10) + (units[++i] - 0xDC00) : unit);
  }
  return text;
}

std::string ToLower(std::string_view text) {
  std::string lower(text);
  std::transform(lower.begin(), lower.end(), lower.begin(), Lower);
  return lower;
}

std::string ToUpper(std::string_view text) {
  std::string upper(text);
  std::transform(upper.begin(), upper.end(), upper.begin(), Upper);
  return upper;
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                    [](char x, char y) { return Lower(x) == Lower(y); });
}

// The result points into `text`, so it is valid only as long as those characters are.
std::string_view Trim(std::string_view text) {
  constexpr std::string_view Blanks = " \t\r\n\v\f";
  const size_t begin = text.find_first_not_of(Blanks);
  if (begin == std::string_view::npos) return {};
  return text.substr(begin, text.find_last_not_of(Blanks) - begin + 1);
}

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string> pieces;
  // An empty separator would be found at position 0 forever, so the text then stays one piece.
  for (size_t end; !separator.empty() && (end = text.find(separator)) != std::string_view::npos;) {
    pieces.emplace_back(text.substr(0, end));
    text.remove_prefix(end + separator.size());
  }
  pieces.emplace_back(text);
  return pieces;
}

std::string Join(const std::vector<std::string>& pieces, std::string_view separator) {
  std::string joined;
  for (size_t i = 0; i < pieces.size(); ++i) {
    if (i) joined += separator;
    joined += pieces[i];
  }
  return joined;
}

std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to) {
  std::string replaced;
  for (size_t found; !from.empty() && (found = text.find(from)) != std::string_view::npos;) {
    replaced.append(text.substr(0, found)).append(to);
    // The search goes on behind the match and never looks at inserted text, so replacing "a" with
    // "aa" ends.
    text.remove_prefix(found + from.size());
  }
  return replaced.append(text);
}

}  // namespace tansy

#include "engine/text/Direction.h"

#include <algorithm>
#include <numeric>

#include "base/Utf.h"
#include "engine/text/Scripts.h"

namespace tansy {

namespace {

enum class Kind : uint8_t { ToRight, ToLeft, Number, Separator, Sign, Neutral };

struct Character {
  size_t begin;
  Kind kind;
};

Kind KindOf(char32_t c) {
  const auto among = [c](std::u32string_view list) { return list.find(c) != std::u32string_view::npos; };
  if ((c >= '0' && c <= '9') || (c >= 0x0660 && c <= 0x0669) || (c >= 0x06F0 && c <= 0x06F9))
    return Kind::Number;
  if (among(U".,:/\u00A0\u060C")) return Kind::Separator;
  if (among(U"+-#%$\u00A2\u00A3\u00A5\u20AC\u066A")) return Kind::Sign;
  if (IsRightToLeft(c)) return Kind::ToLeft;
  const bool letter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c >= 0xC0;
  const bool accent = (c >= 0x0300 && c < 0x0370) || (c >= 0xFE00 && c < 0xFE10);
  const bool symbol = (c >= 0x2000 && c < 0x2C00 && c != 0x200E) || (c >= 0x3000 && c < 0x3040) ||
                      c == 0xFFFC || c >= 0x1F000;
  return letter && !accent && !symbol ? Kind::ToRight : Kind::Neutral;
}

/// The levels of one paragraph.
void SetLevels(std::vector<Character>& characters, size_t end, std::vector<uint8_t>& levels) {
  const auto isLetter = [](const Character& c) { return c.kind == Kind::ToRight || c.kind == Kind::ToLeft; };
  const auto first = std::find_if(characters.begin(), characters.end(), isLetter);
  const Kind base = first == characters.end() ? Kind::ToRight : first->kind;

  // Signs and separators belong to the number that they touch.
  const size_t count = characters.size();
  for (size_t i = 1; i + 1 < count; ++i)
    if (characters[i].kind == Kind::Separator && characters[i - 1].kind == Kind::Number &&
        characters[i + 1].kind == Kind::Number)
      characters[i].kind = Kind::Number;
  for (size_t i = 1; i < count; ++i)
    if (characters[i].kind == Kind::Sign && characters[i - 1].kind == Kind::Number)
      characters[i].kind = Kind::Number;
  for (size_t i = count; i-- > 1;)
    if (characters[i - 1].kind == Kind::Sign && characters[i].kind == Kind::Number)
      characters[i - 1].kind = Kind::Number;

  // A number after letters that read to the right is part of them.
  Kind letters = base;
  for (Character& c : characters) {
    if (isLetter(c)) letters = c.kind;
    if (c.kind == Kind::Number && letters == Kind::ToRight) c.kind = Kind::ToRight;
  }

  // What has no direction takes that of its neighbours, or else the paragraph's.
  const auto side = [](Kind kind) { return kind == Kind::ToRight ? Kind::ToRight : Kind::ToLeft; };
  Kind before = base;
  for (size_t i = 0; i < count;) {
    if (isLetter(characters[i]) || characters[i].kind == Kind::Number) {
      before = side(characters[i++].kind);
      continue;
    }
    size_t next = i;
    while (next < count && !isLetter(characters[next]) && characters[next].kind != Kind::Number) ++next;
    const Kind after = next < count ? side(characters[next].kind) : base;
    for (; i < next; ++i) characters[i].kind = before == after ? before : base;
  }

  for (size_t i = 0; i < count; ++i) {
    const Kind kind = characters[i].kind;
    const int level = kind == Kind::ToLeft ? 1 : kind == Kind::Number || base == Kind::ToLeft ? 2 : 0;
    const size_t last = i + 1 < count ? characters[i + 1].begin : end;
    std::fill(levels.begin() + static_cast<std::ptrdiff_t>(characters[i].begin),
              levels.begin() + static_cast<std::ptrdiff_t>(last), static_cast<uint8_t>(level));
  }
}

bool ReadsOnlyRight(std::string_view text) {
  for (size_t i = 0; i < text.size();) {
    // No letter that reads to the left begins with a smaller byte.
    if (static_cast<unsigned char>(text[i]) < 0xD6) {
      ++i;
    } else if (IsRightToLeft(NextCharacter(text, i))) {
      return false;
    }
  }
  return true;
}

}  // namespace

std::vector<uint8_t> DirectionLevels(std::string_view text) {
  if (ReadsOnlyRight(text)) return {};
  std::vector<uint8_t> levels(text.size(), 0);
  std::vector<Character> paragraph;
  for (size_t i = 0; i < text.size();) {
    const size_t begin = i;
    const char32_t character = NextCharacter(text, i);
    if (character == '\n') {
      SetLevels(paragraph, begin, levels);
      paragraph.clear();
    } else {
      paragraph.push_back({begin, KindOf(character)});
    }
  }
  SetLevels(paragraph, text.size(), levels);
  return levels;
}

std::vector<size_t> VisualOrder(const std::vector<uint8_t>& levels) {
  std::vector<size_t> order(levels.size());
  std::iota(order.begin(), order.end(), size_t{0});
  const int highest = levels.empty() ? 0 : *std::max_element(levels.begin(), levels.end());
  for (int level = highest; level > 0; --level) {
    for (size_t i = 0; i < order.size(); ++i) {
      size_t end = i;
      while (end < order.size() && levels[order[end]] >= level) ++end;
      if (end == i) continue;
      std::reverse(order.begin() + static_cast<std::ptrdiff_t>(i),
                   order.begin() + static_cast<std::ptrdiff_t>(end));
      i = end;
    }
  }
  return order;
}

}  // namespace tansy

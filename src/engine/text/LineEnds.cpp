#include "engine/text/LineEnds.h"

#include <algorithm>
#include <memory>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/utext.h>

#include "base/Log.h"
#include "base/RunState.h"
#include "base/Utf.h"

namespace tansy {

namespace {

struct Closer {
  void operator()(UBreakIterator* words) const { ubrk_close(words); }
  void operator()(UText* text) const { utext_close(text); }
};

/// Returns the iterator of the ICU library that divides a text into words by means of dictionaries; nullptr
/// if the library's data files are missing.
UBreakIterator* Dictionary() {
  static RunState<std::unique_ptr<UBreakIterator, Closer>> words;
  if (!*words) {
    // The iterator for Japanese also finds the words of Chinese, Thai, Lao, Khmer and Burmese.
    UErrorCode error = U_ZERO_ERROR;
    words->reset(ubrk_open(UBRK_LINE, "ja@lw=phrase", nullptr, 0, &error));
    if (U_FAILURE(error)) {
      words->reset();
      Log::Warning(std::string("Lines may end inside words: ") + u_errorName(error));
    }
  }
  return words->get();
}

bool HasNoBlanks(char32_t c) {
  return (c >= 0x0E00 && c <= 0x109F) || (c >= 0x1780 && c <= 0x17FF) || (c >= 0x2E80 && c <= 0xA4CF) ||
         (c >= 0xFF66 && c <= 0xFF9F) || (c >= 0x20000 && c <= 0x3FFFF);
}

bool IsOneOf(char32_t c, std::u32string_view list) { return list.find(c) != std::u32string_view::npos; }

/// Japanese particles: short words that follow a noun and end a phrase.
constexpr std::u32string_view Particles = U"はがをにでともへやの";

enum class Letter { Han, Hiragana, Katakana, Digit, Other, Mark };

Letter LetterOf(char32_t c) {
  if (c >= 0x3041 && c <= 0x309F) return Letter::Hiragana;
  if ((c >= 0x30A1 && c <= 0x30FF && c != U'・') || (c >= 0xFF66 && c <= 0xFF9F)) return Letter::Katakana;
  if ((c >= 0x3400 && c <= 0x9FFF) || c == U'々' || (c >= 0x20000 && c <= 0x3FFFF)) return Letter::Han;
  if ((c >= '0' && c <= '9') || (c >= U'０' && c <= U'９')) return Letter::Digit;
  return u_isalpha(static_cast<UChar32>(c)) ? Letter::Other : Letter::Mark;
}

constexpr float None = 0, Less = 0.05f, Little = 0.1f, Some = 0.3f;

float CostAfterMark(char32_t mark) { return IsOneOf(mark, U".!?…:。！？：") ? None : Less; }

/// A word as the dictionary separates it.
struct Word {
  explicit Word(std::string_view text) {
    for (size_t i = 0; i < text.size();) {
      beforeLast = last;
      last = NextCharacter(text, i);
      if (!first) first = last;
      if (LetterOf(last) != Letter::Mark) ++letters;
    }
  }

  /// Whether the word ends in "o" or "go", the polite prefixes of Japanese. The dictionary adds such a prefix
  /// to the word before it, but it belongs to the noun after it.
  bool EndsPolitely() const {
    return IsOneOf(last, U"おご") &&
           (LetterOf(beforeLast) != Letter::Hiragana || IsOneOf(beforeLast, Particles));
  }

  char32_t first = 0;
  char32_t last = 0;
  char32_t beforeLast = 0;
  int letters = 0;
};

/// Returns the cost of a line end between two words that the dictionary found. The dictionary splits unknown
/// words into short pieces, so the characters on both sides have to tell whether a word really ends there.
float CostBetween(const Word& before, const Word& after) {
  const Letter left = LetterOf(before.last), right = LetterOf(after.first);
  const bool isClosed = IsOneOf(before.last, U")”’）」』】》");
  if (left == Letter::Mark && !(isClosed && right == Letter::Hiragana)) return CostAfterMark(before.last);
  if (left == Letter::Digit || right == Letter::Digit) return Unwelcome;
  // A word that begins with hiragana is usually just the ending of the previous word. It begins a new phrase
  // only if the previous word ends with a particle.
  if (right == Letter::Hiragana) return IsOneOf(before.last, Particles) ? Little : Unwelcome;
  // A word that ends in certain hiragana may be the stem of a longer word, which the next word continues.
  if (left == Letter::Hiragana)
    return IsOneOf(before.last, U"きぎしちびみりけげせねべめれえ") ? Some : Little;
  if (left != Letter::Han || right != Letter::Han) return Some;
  if (IsOneOf(after.first, U"的了吗嗎吧呢啊着著过過们們地得")) return Unwelcome;
  return before.letters > 1 && after.letters > 1   ? Little
         : before.letters > 1 || after.letters > 1 ? Some
                                                   : Unwelcome;
}

}  // namespace

float CostAfterWord(char32_t last, int letters) {
  const bool isMark = LetterOf(last) == Letter::Mark && last != '&';
  return isMark ? CostAfterMark(last) : letters == 1 ? Some : Little;
}

std::vector<float> FindWords(std::string_view text) {
  bool any = false;
  for (size_t i = 0; i < text.size() && !any;) any = HasNoBlanks(NextCharacter(text, i));
  UBreakIterator* const words = any ? Dictionary() : nullptr;
  if (!words) return {};

  UErrorCode error = U_ZERO_ERROR;
  const std::unique_ptr<UText, Closer> source(
      utext_openUTF8(nullptr, text.data(), static_cast<int64_t>(text.size()), &error));
  ubrk_setUText(words, source.get(), &error);
  if (U_FAILURE(error)) return {};
  std::vector<float> costs(text.size(), InsideWord);
  Word before("");
  size_t begin = 0;
  for (int32_t next = ubrk_next(words); next != UBRK_DONE; next = ubrk_next(words)) {
    const auto end = static_cast<size_t>(next);
    const Word word(text.substr(begin, end - begin));
    if (before.EndsPolitely()) {
      constexpr size_t Length = std::string_view("お").size();
      if (before.letters > 1) costs[begin - Length] = Little;
    } else if (begin > 0) {
      costs[begin] = CostBetween(before, word);
    }
    before = word;
    begin = end;
  }
  return costs;
}

std::vector<size_t> ChooseLineEnds(std::span<const LineWord> words, float widest) {
  if (words.empty()) return {};
  float all = -words.back().blanks;
  for (const LineWord& word : words) all += word.width;
  if (all <= widest) return {words.size()};

  // The cost that each line adds. It is so high that the solution with the fewest lines wins. Only a line end
  // inside a word costs more than an additional line.
  constexpr double OneMoreLine = 1e3;
  struct Best {
    double cost = 0;
    size_t begin = 0;
  };
  // `best[n]` is the cheapest way to divide the first n words into lines: its cost, and the index of the
  // first word of its last line.
  std::vector<Best> best(words.size() + 1);
  for (size_t end = 1; end <= words.size(); ++end) {
    best[end].cost = std::numeric_limits<double>::infinity();
    float width = -words[end - 1].blanks;
    for (size_t begin = end; begin-- > 0;) {
      width += words[begin].width;
      if (width > widest && begin + 1 < end) break;
      const double empty = std::max(1 - width / widest, 0.0f);
      const double cost =
          best[begin].cost + OneMoreLine + empty * empty + (begin > 0 ? words[begin].cost : 0);
      if (cost < best[end].cost) best[end] = {cost, begin};
    }
  }
  std::vector<size_t> ends;
  for (size_t end = words.size(); end > 0; end = best[end].begin) ends.push_back(end);
  std::reverse(ends.begin(), ends.end());
  return ends;
}

}  // namespace tansy

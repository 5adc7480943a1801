#pragma once

#include <cstddef>
#include <limits>
#include <span>
#include <string_view>
#include <vector>

namespace tansy {

/// How much it disturbs a reader when a line ends at some place: 0 not at all, 1 as much as an
/// empty line. Neither a place inside a word nor one that rules forbid is worth it while there is
/// any other.
inline constexpr float Unwelcome = 0.5f;
inline constexpr float InsideWord = 1e6f;
inline constexpr float NeverEnds = std::numeric_limits<float>::infinity();

/// Of a line that ends after a blank, where the word before it ends in this character. Readers like a
/// sentence in one line, and a word of one letter beside the next one.
float CostAfterWord(char32_t last, int letters);

/// Chinese, Japanese, Thai and their neighbours put no blanks between words, so a dictionary finds
/// them. For each byte of the text the cost of a line that ends before it, InsideWord where no word
/// begins. Empty for a text that has none of these scripts.
std::vector<float> FindWords(std::string_view text);

/// What stays together in a line, up to the next place where it may end.
struct LineWord {
  /// Together with the blanks behind it, and how much of that the blanks are.
  float width = 0;
  float blanks = 0;
  /// Of a line that ends before it.
  float cost = 0;
};

/// How many words stand before the end of each line. Of all ways that need the fewest lines, the one
/// whose lines are most alike and end at the best places; so no word stays alone without need.
std::vector<size_t> ChooseLineEnds(std::span<const LineWord> words, float widest);

}  // namespace tansy

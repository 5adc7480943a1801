#pragma once

#include <cstddef>
#include <limits>
#include <span>
#include <string_view>
#include <vector>

namespace tansy {

/// Cost of a line end that disturbs the reader. A good line end costs 0. A cost of 1 is as bad as leaving a
/// whole line empty.
inline constexpr float Unwelcome = 0.5f;
/// Cost of a line end inside a word. Lines only end there if the word is longer than a line.
inline constexpr float InsideWord = 1e6f;
/// Cost of a line end at a place where none is allowed, such as before a comma. Only a part of the text that
/// is longer than a whole line is cut there.
inline constexpr float NeverEnds = std::numeric_limits<float>::infinity();

/// Returns the cost of a line end at a space. `last` is the last character before the space,
/// `letters` the length of the word before it. The end of a sentence costs nothing. A word of one
/// letter costs more than others, since it should stay beside the next word.
float CostAfterWord(char32_t last, int letters);

/// Returns the cost of a line end before each byte of a text in Chinese, Japanese, Thai or a similar script.
/// These have no spaces between words, so a dictionary finds the words. At every place inside a word, the
/// cost is InsideWord. The result is empty if the text has none of these scripts.
std::vector<float> FindWords(std::string_view text);

/// A part of a text in which no line may end, with the spaces after it.
struct LineWord {
  /// Width including the spaces after the word.
  float width = 0;
  /// Width of the spaces after the word.
  float blanks = 0;
  /// Cost of a line end before this word.
  float cost = 0;
};

/// Chooses where the lines of a paragraph end. Returns, for each line, the index after its last word. Uses
/// the fewest lines that are possible without line ends inside words. Among these solutions, it prefers lines
/// of similar length and line ends of low cost.
std::vector<size_t> ChooseLineEnds(std::span<const LineWord> words, float widest);

}  // namespace tansy

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/RichText.h"
#include "engine/text/TextPieces.h"

namespace tansy {

struct TextLine {
  /// The text runs of the line, from left to right.
  std::vector<TextRun> runs;
  float width = 0;
  /// Distance from the text's upper edge down to the baseline.
  float baseline = 0;
};

/// The data of a TextLayout: a text that is broken into lines and measured.
struct TextLines {
  TextLines(std::string_view source, const TextStyle& style, float widest);

  std::string_view TextOf(const TextRun& run) const {
    return std::string_view(rich.text).substr(run.begin, run.end - run.begin);
  }
  const TextMarks& MarksOf(const TextRun& run) const { return rich.stretches[run.stretch].marks; }

  TextStyle style;
  RichText rich;
  std::vector<TextLine> lines;
  Vec2 size{0, 0};
  /// How far the font moves the edges of its letters outwards to make them thicker, as a fraction of the font
  /// size.
  float growth = 0;
  /// Whether a word was longer than a line and continues in the next one.
  bool brokenWord = false;
  /// Whether a line ends inside a word of a script without spaces. Readers of these scripts are used to it.
  bool brokenPhrase = false;
};

}  // namespace tansy

#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/RichText.h"
#include "engine/text/TextPieces.h"

namespace tansy {

struct TextLine {
  /// From left to right.
  std::vector<TextRun> runs;
  float width = 0;
  /// How far the baseline lies below the text's upper edge.
  float baseline = 0;
};

/// What a TextLayout holds: a text broken into lines and measured.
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
  /// How much fatter than its font the text is drawn, as a share of its size.
  float growth = 0;
  int characters = 0;
  /// Whether a word was too long for a line and goes on in the next; and whether one did of a script
  /// without blanks, whose readers are used to it.
  bool brokenWord = false;
  bool brokenPhrase = false;
};

}  // namespace tansy

#include "engine/text/TextLines.h"

#include <algorithm>
#include <cmath>

#include "engine/text/Direction.h"
#include "engine/text/Fonts.h"
#include "engine/text/LineEnds.h"
#include "engine/text/Scripts.h"

namespace tansy {

namespace {

using Kind = TextPiece::Kind;

/// Builds the lines of a text from its pieces (see `TextPiece`), one paragraph after another.
class Breaker {
 public:
  Breaker(TextLines& result, FontFamily& family, float widest)
      : result_(result),
        family_(family),
        // The tolerance for rounding errors lets a text fit into a box of exactly the width that was measured
        // for it.
        widest_(result.style.wrap && widest > 0 ? widest + 0.01f : INFINITY) {}

  void Place(TextPiece piece) {
    if (piece.kind == Kind::LineBreak) {
      EndParagraph();
      return;
    }
    if (words_.empty() || piece.endCost != NeverEnds) BeginWord(piece.endCost);
    while (piece.kind != Kind::Blank && words_.back().width + piece.width > widest_) {
      // A word that is longer than a line continues in the next line.
      const size_t cut = CutOf(piece, widest_ - words_.back().width);
      if (cut == piece.end) break;
      if (cut > piece.begin) Take(SplitOff(piece, cut));
      result_.brokenWord = true;
      BeginWord(0);
    }
    Take(std::move(piece));
  }

  void EndParagraph() {
    size_t begin = 0;
    for (const size_t end : ChooseLineEnds(words_, widest_)) {
      if (begin > 0) result_.brokenPhrase |= words_[begin].cost >= InsideWord;
      AddLine(firstPieces_[begin], end < words_.size() ? firstPieces_[end] : pieces_.size());
      begin = end;
    }
    if (words_.empty()) AddLine(0, 0);
    pieces_.clear();
    words_.clear();
    firstPieces_.clear();
  }

 private:
  void BeginWord(float cost) {
    words_.push_back({.cost = cost});
    firstPieces_.push_back(pieces_.size());
  }

  void Take(TextPiece piece) {
    LineWord& word = words_.back();
    word.width += piece.width;
    word.blanks = piece.kind == Kind::Blank ? word.blanks + piece.width : 0;
    pieces_.push_back(std::move(piece));
  }

  /// Adds a line of the pieces from `begin` to `end`, without the spaces at its end.
  void AddLine(size_t begin, size_t end) {
    while (end > begin && pieces_[end - 1].kind == Kind::Blank) --end;

    float size = begin == end ? result_.style.size : 0;
    std::vector<TextRun> runs;
    std::vector<uint8_t> levels;
    for (size_t i = begin; i < end; ++i) {
      const TextPiece& piece = pieces_[i];
      size = std::max(size, result_.MarksOf(piece).size);
      if (i > begin && GoesOn(runs.back(), pieces_[i - 1], piece)) {
        runs.back().end = piece.end;
        runs.back().width += piece.width;
        runs.back().characters += piece.characters;
      } else {
        levels.push_back(piece.level);
        runs.push_back(piece);
      }
    }

    TextLine line;
    for (const int32_t place : VisualOrder(levels)) {
      const auto i = static_cast<size_t>(place);
      runs[i].x = line.width;
      line.width += runs[i].width;
      line.runs.push_back(std::move(runs[i]));
    }
    if (!line.runs.empty()) line.width -= SpacingOf(line.runs.back(), result_.style);
    const Face& face = *family_.Main(false);
    const float ascent = face.Ascent() * size;
    line.baseline = result_.lines.empty()
                        ? ascent
                        : result_.lines.back().baseline + (descent_ + ascent) * result_.style.lineSpacing;
    descent_ = face.Descent() * size;
    result_.size = {std::max(result_.size.x, line.width), line.baseline + descent_};
    result_.lines.push_back(std::move(line));
  }

  static bool GoesOn(const TextRun& run, const TextPiece& before, const TextPiece& piece) {
    return before.kind != Kind::Picture && piece.kind != Kind::Picture && before.level == piece.level &&
           run.end == piece.begin && run.stretch == piece.stretch && run.face == piece.face &&
           run.shaping == piece.shaping && piece.end - run.begin <= LongestRun;
  }

  /// Returns the position at which the piece must be cut to fit into `room`. If the line is still empty, at
  /// least one character stays in front of the cut.
  size_t CutOf(const TextPiece& piece, float room) const {
    const std::string_view text = result_.TextOf(piece);
    std::vector<size_t> ends;
    for (size_t i = 0; i < text.size(); ends.push_back(i)) i = EndOfCharacter(text, i);
    const float size = result_.MarksOf(piece).size, spacing = SpacingOf(piece, result_.style);
    const auto tooLong = std::partition_point(ends.begin(), ends.end(), [&](const size_t& end) {
      const auto characters = static_cast<float>(&end - ends.data() + 1);
      return piece.face->Width(text.substr(0, end), piece.shaping) * size + characters * spacing <= room;
    });
    if (tooLong != ends.begin() && piece.kind == Kind::Letters) return piece.begin + tooLong[-1];
    if (pieces_.size() > firstPieces_.back()) return piece.begin;
    return piece.kind == Kind::Letters ? piece.begin + ends.front() : piece.end;
  }

  /// Removes the part before `cut` from the piece and returns this part.
  TextPiece SplitOff(TextPiece& piece, size_t cut) const {
    TextPiece head = piece;
    head.end = piece.begin = cut;
    head.characters = CountCharacters(result_.TextOf(head));
    piece.characters -= head.characters;
    Measure(head, result_.rich, result_.style);
    Measure(piece, result_.rich, result_.style);
    return head;
  }

  TextLines& result_;
  FontFamily& family_;
  const float widest_;
  float descent_ = 0;
  /// The pieces of the current paragraph.
  std::vector<TextPiece> pieces_;
  std::vector<LineWord> words_;
  /// The index of the first piece of each word.
  std::vector<size_t> firstPieces_;
};

/// Limits a value to the range from `least` to `most`; NaN becomes `least`. Used for text styles, since
/// content files may hold any number.
float Sane(float value, float least, float most) { return value >= least ? std::min(value, most) : least; }

TextMarks StartOf(const TextStyle& style) {
  TextMarks marks;
  marks.bold = style.bold;
  marks.italic = style.italic;
  marks.size = style.size;
  return marks;
}

}  // namespace

TextLines::TextLines(std::string_view source, const TextStyle& wanted, float widest) : style(wanted) {
  style.size = Sane(style.size, 0, LargestTextSize);
  style.lineSpacing = Sane(style.lineSpacing, 0, 100);
  style.letterSpacing = Sane(style.letterSpacing, -style.size, style.size);
  style.outlineWidth = Sane(style.outlineWidth, 0, style.size / 4);
  rich = ParseRichText(source, StartOf(style), style.rich);
  if (rich.text.empty()) return;
  FontFamily& family = Fonts::Installed().Family(style.font);
  growth = family.Growth();
  style.letterSpacing += family.Spacing() * style.size;
  Breaker breaker(*this, family, widest);
  for (TextPiece& piece : CutIntoPieces(rich, style, family)) breaker.Place(std::move(piece));
  breaker.EndParagraph();
}

}  // namespace tansy

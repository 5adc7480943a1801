#include "engine/text/TextLines.h"

#include <algorithm>
#include <cmath>

#include "engine/text/Direction.h"
#include "engine/text/Fonts.h"
#include "engine/text/Scripts.h"

namespace tansy {

namespace {

using Kind = TextPiece::Kind;

// A text must fit into the width that it measured itself.
constexpr float Tolerance = 0.01f;

/// Some scripts put no blanks between words; where one ends, only a dictionary knows.
bool SeparatesWords(const Script* script) {
  static constexpr std::string_view Without[] = {"Thai", "Laoo", "Khmr", "Mymr", "Tibt"};
  return !script || std::find(std::begin(Without), std::end(Without), script->tag) == std::end(Without);
}

/// Fills lines with pieces, one after the other.
class Breaker {
 public:
  Breaker(TextLines& result, FontFamily& family, float widest)
      : result_(result), family_(family), widest_(result.style.wrap && widest > 0 ? widest : INFINITY) {}

  void Place(TextPiece piece) {
    if (piece.kind == Kind::LineBreak) {
      EndLine(line_.size());
      return;
    }
    while (true) {
      if (piece.mayBreakBefore) breakAt_ = line_.size();
      if (piece.kind == Kind::Blank || used_ + piece.width <= widest_ + Tolerance) {
        Take(std::move(piece));
        return;
      }
      if (breakAt_ > 0) {
        EndLine(breakAt_);
        continue;
      }
      // The word alone is longer than the line.
      const size_t cut = CutOf(piece, widest_ - used_);
      if (cut == piece.end) {
        Take(std::move(piece));
        return;
      }
      if (cut > piece.begin) Take(SplitOff(piece, cut));
      result_.brokenWord |= SeparatesWords(piece.shaping.script);
      EndLine(line_.size());
    }
  }

  void Finish() { EndLine(line_.size()); }

 private:
  /// Makes a line of the first pieces. Blanks at its end take no room.
  void EndLine(size_t count) {
    size_t shown = count;
    while (shown > 0 && line_[shown - 1].kind == Kind::Blank) --shown;

    float size = shown == 0 ? result_.style.size : 0;
    std::vector<TextRun> runs;
    std::vector<uint8_t> levels;
    for (size_t i = 0; i < shown; ++i) {
      TextPiece& piece = line_[i];
      size = std::max(size, result_.MarksOf(piece).size);
      if (i > 0 && GoesOn(runs.back(), line_[i - 1], piece)) {
        runs.back().end = piece.end;
        runs.back().width += piece.width;
        runs.back().characters += piece.characters;
      } else {
        levels.push_back(piece.level);
        runs.push_back(piece);
      }
    }

    TextLine line;
    for (const size_t i : VisualOrder(levels)) {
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

    line_.erase(line_.begin(), line_.begin() + static_cast<ptrdiff_t>(count));
    breakAt_ = 0;
    used_ = 0;
    for (const TextPiece& piece : line_) used_ += piece.width;
  }

  void Take(TextPiece piece) {
    used_ += piece.width;
    line_.push_back(std::move(piece));
  }

  static bool GoesOn(const TextRun& run, const TextPiece& before, const TextPiece& piece) {
    return before.kind != Kind::Picture && piece.kind != Kind::Picture && before.level == piece.level &&
           run.end == piece.begin && run.stretch == piece.stretch && run.face == piece.face &&
           run.shaping == piece.shaping && piece.end - run.begin <= LongestRun;
  }

  /// Where the piece must end to fit into the room; one character stays in an empty line.
  size_t CutOf(const TextPiece& piece, float room) const {
    const std::string_view text = result_.TextOf(piece);
    std::vector<size_t> ends;
    for (size_t i = 0; i < text.size(); ends.push_back(i)) i = EndOfCharacter(text, i);
    const float size = result_.MarksOf(piece).size, spacing = SpacingOf(piece, result_.style);
    const auto tooLong = std::partition_point(ends.begin(), ends.end(), [&](const size_t& end) {
      const auto characters = static_cast<float>(&end - ends.data() + 1);
      return piece.face->Width(text.substr(0, end), piece.shaping) * size + characters * spacing <=
             room + Tolerance;
    });
    if (tooLong != ends.begin() && piece.kind == Kind::Letters) return piece.begin + tooLong[-1];
    if (!line_.empty()) return piece.begin;
    return piece.kind == Kind::Letters ? piece.begin + ends.front() : piece.end;
  }

  /// Takes the part before `cut` out of the piece.
  TextPiece SplitOff(TextPiece& piece, size_t cut) const {
    TextPiece head = piece;
    head.end = piece.begin = cut;
    head.characters = CountCharacters(result_.TextOf(head));
    piece.characters -= head.characters;
    piece.firstCharacter += head.characters;
    piece.mayBreakBefore = false;
    Measure(head, result_.rich, result_.style);
    Measure(piece, result_.rich, result_.style);
    return head;
  }

  TextLines& result_;
  FontFamily& family_;
  const float widest_;
  std::vector<TextPiece> line_;
  float used_ = 0;
  float descent_ = 0;
  /// How many pieces of the line stand before the last place where it may end.
  size_t breakAt_ = 0;
};

/// Whatever a template or a division by zero may have put there.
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
  for (TextPiece& piece : CutIntoPieces(rich, style, family)) {
    characters += piece.characters;
    breaker.Place(std::move(piece));
  }
  breaker.Finish();
}

}  // namespace tansy

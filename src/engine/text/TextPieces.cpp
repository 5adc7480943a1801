#include "engine/text/TextPieces.h"

#include <set>

#include "base/Log.h"
#include "base/RunState.h"
#include "base/Utf.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/text/Direction.h"
#include "engine/text/Emoji.h"
#include "engine/text/Fonts.h"
#include "engine/text/Scripts.h"

namespace tansy {

namespace {

using Kind = TextPiece::Kind;

bool Among(char32_t c, std::u32string_view list) { return list.find(c) != std::u32string_view::npos; }

bool IsBlank(char32_t c) { return c == ' ' || (c >= 0x2000 && c <= 0x200B && c != 0x2007) || c == 0x3000; }

/// Whether the character only controls direction or joining, and has no shape.
bool IsUnseen(char32_t c) {
  return c == 0xAD || (c >= 0x200C && c <= 0x200F) || (c >= 0x2028 && c <= 0x202E) ||
         (c >= 0x2060 && c <= 0x206F) || (c >= 0xFE00 && c <= 0xFE0F) || c == 0xFEFF;
}

/// Whether a line may end between two characters that have no space between them. Some marks must
/// not begin a line, others must not end one.
bool MayPart(char32_t before, char32_t after) {
  return !Among(after,
                U"!,.:;?)]}%”’·—"
                U"…、。，．・：；！？）］｝」』】〕〉》％々〜～ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵ"
                U"ヶ") &&
         !Among(before, U"([{$“‘（［｛「『【〔〈《￥");
}

/// Finds the picture that a <sprite> tag names, and stores it in `piece`. `name` is a sprite or an emoji.
void FindPicture(const std::string& name, TextPiece& piece) {
  if (TextLayout::FindSprite) {
    if (const std::shared_ptr<const Sprite> sprite = TextLayout::FindSprite(name);
        sprite && sprite->texture) {
      piece.picture = sprite->texture;
      piece.source = sprite->area;
      return;
    }
  }
  piece.picture = EmojiTexture(name);
  static RunState<std::set<std::string>> missing;
  if (!piece.picture && missing->insert(name).second)
    Log::Warning("A text names the sprite \"" + name + "\", which there is not");
}

class Cutter {
 public:
  Cutter(const RichText& rich, const TextStyle& style, FontFamily& family)
      : rich_(rich),
        style_(style),
        family_(family),
        levels_(DirectionLevels(rich.text)),
        words_(FindWords(rich.text)) {}

  std::vector<TextPiece> Cut() {
    const std::string_view text = rich_.text;
    for (size_t i = 0; i < text.size();) {
      while (i >= rich_.stretches[stretch_].end) ++stretch_;
      const size_t end = EndOfCharacter(text, i);
      size_t next = i;
      const char32_t first = NextCharacter(text, next);
      if (!IsUnseen(first)) Add(text.substr(i, end - i), i, first);
      i = end;
    }
    for (TextPiece& piece : pieces_) Measure(piece, rich_, style_);
    return std::move(pieces_);
  }

 private:
  Kind KindOf(std::string_view character, char32_t first) const {
    if (first == '\n') return Kind::LineBreak;
    if (!Marks().sprite.empty()) return Kind::Picture;
    if (IsBlank(first)) return Kind::Blank;
    return character.size() > 1 && IsEmoji(character, family_) ? Kind::Picture : Kind::Letters;
  }

  /// Returns the face that draws a character. A space gets the face of the word before it, so that both are
  /// drawn as one run.
  const std::shared_ptr<Face>& FaceOf(Kind kind, char32_t first, uint8_t level) {
    if (kind == Kind::Blank && !pieces_.empty()) {
      const TextPiece& last = pieces_.back();
      if (last.kind == Kind::Letters && last.stretch == stretch_ && last.level == level) return last.face;
    }
    return family_.FaceFor(first, Marks().italic);
  }

  void Add(std::string_view character, size_t position, char32_t first) {
    const Kind kind = KindOf(character, first);
    const uint8_t level = levels_.empty() ? 0 : levels_[position];
    const std::shared_ptr<Face>& face = FaceOf(kind, first, level);
    Shaping shaping{ScriptOf(first), level % 2 == 1};
    TextPiece* const last = pieces_.empty() ? nullptr : &pieces_.back();
    if (kind == Kind::Blank && last && last->face == face) shaping.script = last->shaping.script;
    const float endCost =
        last && kind != Kind::Blank ? EndCostBefore(*last, kind, first, position) : NeverEnds;
    if (kind != Kind::Blank) {
      letters_ = last && last->kind == Kind::Letters ? letters_ + 1 : 1;
      lastLetter_ = first;
    }
    before_ = first;

    const bool goesOn = last && endCost == NeverEnds && kind == last->kind &&
                        (kind == Kind::Letters || kind == Kind::Blank) && last->stretch == stretch_ &&
                        last->face == face && last->shaping == shaping && last->level == level &&
                        last->end == position && position - last->begin < LongestRun;
    if (goesOn) {
      last->end += character.size();
      ++last->characters;
    } else {
      TextPiece piece;
      piece.begin = position;
      piece.end = position + character.size();
      piece.stretch = stretch_;
      piece.characters = kind == Kind::LineBreak ? 0 : 1;
      piece.kind = kind;
      piece.level = level;
      piece.endCost = endCost;
      piece.face = face;
      piece.shaping = shaping;
      if (kind == Kind::Picture) {
        if (Marks().sprite.empty())
          piece.picture = EmojiTexture(character);
        else
          FindPicture(Marks().sprite, piece);
      }
      pieces_.push_back(std::move(piece));
    }
  }

  float EndCostBefore(const TextPiece& last, Kind kind, char32_t first, size_t position) const {
    if (last.kind == Kind::Blank) {
      // French puts a space before the marks ! ? : ; and inside quotation marks. No line may end at such a
      // space.
      if (Among(first, U"!?:;»") || lastLetter_ == U'«') return NeverEnds;
      return Among(first, U"—–") ? Unwelcome : CostAfterWord(lastLetter_, letters_);
    }
    if (last.kind == Kind::Picture && kind == Kind::Picture) return 0;
    // A line may end after the hyphen in "well-known", but not after the minus sign in "-5". It may also end
    // before the "@" of an e-mail address.
    if (before_ == '-' && last.characters > 1 && !(first >= '0' && first <= '9')) return Unwelcome;
    if (first == '@' && last.kind == Kind::Letters) return Unwelcome;
    if (words_.empty() || !MayPart(before_, first)) return NeverEnds;
    // In scripts without spaces, a line may end between two words that the dictionary found. A word that is
    // longer than a line is split beside a Chinese character or kana, if it contains any.
    return words_[position] < InsideWord || IsIdeograph(before_) || IsIdeograph(first) ? words_[position]
                                                                                       : NeverEnds;
  }

  const TextMarks& Marks() const { return rich_.stretches[stretch_].marks; }

  const RichText& rich_;
  const TextStyle& style_;
  FontFamily& family_;
  const std::vector<uint8_t> levels_;
  const std::vector<float> words_;
  std::vector<TextPiece> pieces_;
  size_t stretch_ = 0;
  char32_t before_ = '\n';
  /// The last character that was not a space.
  char32_t lastLetter_ = '\n';
  /// Number of letters so far in the word that `lastLetter_` belongs to.
  int letters_ = 0;
};

}  // namespace

std::vector<TextPiece> CutIntoPieces(const RichText& rich, const TextStyle& style, FontFamily& family) {
  return Cutter(rich, style, family).Cut();
}

void Measure(TextPiece& piece, const RichText& rich, const TextStyle& style) {
  const float size = rich.stretches[piece.stretch].marks.size;
  if (piece.kind == Kind::Picture) {
    if (piece.source.height <= 0 && piece.picture)
      piece.source = {0, 0, static_cast<float>(piece.picture->Width()),
                      static_cast<float>(piece.picture->Height())};
    piece.width =
        piece.source.height > 0 ? size * PictureHeight * piece.source.width / piece.source.height : 0;
  } else if (piece.kind != Kind::LineBreak) {
    const std::string_view text = std::string_view(rich.text).substr(piece.begin, piece.end - piece.begin);
    piece.width = piece.face->Width(text, piece.shaping) * size;
  }
  piece.width += SpacingOf(piece, style) * static_cast<float>(piece.characters);
}

float SpacingOf(const TextRun& run, const TextStyle& style) {
  return run.shaping.script == Script::Common ? style.letterSpacing : 0;
}

}  // namespace tansy

#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "base/Vectors.h"

namespace tansy {

class Painter;
struct Sprite;
class Texture;
struct TextLines;

enum class HorizontalAlign { Left, Center, Right };
enum class VerticalAlign { Top, Middle, Bottom };

/// How a text looks. Lengths are in interface units.
struct TextStyle {
  /// Empty is the interface font, "title" the plump one for headings.
  std::string font;
  float size = 36;
  /// A line's height as a multiple of the font's own.
  float lineSpacing = 1;
  float letterSpacing = 0;
  bool bold = false;
  bool italic = false;
  Color color = Color::White;
  Color outline = Color::Clear;
  float outlineWidth = 0;
  Color shadow = Color::Clear;
  Vec2 shadowOffset{0, 0};
  HorizontalAlign horizontal = HorizontalAlign::Center;
  VerticalAlign vertical = VerticalAlign::Middle;
  /// Off keeps a paragraph in one line however long it is.
  bool wrap = true;
  /// Whether tags are obeyed: <b>, <i>, <u>, <s>, <color=#RRGGBB>, <color=red>,
  /// <color=$honey>, <size=40>, <size=120%>, <sprite=name>, <br>, and those that close
  /// them. Others are shown as text.
  bool rich = true;

  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

/// A text broken into lines for a width. Its measures are real without a window
/// too, and do not depend on the window's size; glyphs are drawn at the size in
/// pixels at which they are seen. Every script that the installed fonts serve is
/// shaped, colour emoji included.
class TextLayout {
 public:
  /// `width` 0 or less means no limit.
  TextLayout(std::string_view text, const TextStyle& style, float width);
  ~TextLayout();
  TextLayout(TextLayout&&) noexcept;
  TextLayout& operator=(TextLayout&&) noexcept;

  /// An empty text takes no room and has no line.
  Vec2 Size() const;
  int LineCount() const;
  /// How many characters a reader counts: blanks too, but neither tags nor line breaks.
  int CharacterCount() const;

  /// Recolours the text as if the style had named this colour; what the style
  /// draws around the letters fades with it. Costs no new layout.
  void SetColor(Color color);

  /// Draws the text into the area by its alignments, at the painter's placement.
  /// Only the first `characters` show; below 0 all do.
  void Draw(Painter& painter, const Area& area, int characters = -1) const;

  /// The largest size between `smallest` and the style's own at which the text
  /// fits with its words whole.
  static float BestSize(std::string_view text, TextStyle style, Vec2 space, float smallest);

  /// Finds what <sprite=name> shows. A name without a sprite may still be an emoji.
  static std::function<std::shared_ptr<const Sprite>(std::string_view name)> FindSprite;

 private:
  std::unique_ptr<TextLines> lines_;
};

/// An emoji (or joined ones) as a picture with a clear background: from the picture set,
/// 256 pixels high, or else from the colour-emoji font, 128 pixels high. None for what both
/// lack. Those asked for lately are shared.
std::shared_ptr<Texture> EmojiTexture(std::string_view characters);

}  // namespace tansy

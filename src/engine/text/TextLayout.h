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

/// The look of a text. Lengths are in interface units.
struct TextStyle {
  /// Empty for the interface font, "title" for the font of headings.
  std::string font;
  float size = 36;
  /// Distance from one line to the next, as a multiple of the line height that the font has by itself.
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
  /// If false, each paragraph stays in one line, however long it is.
  bool wrap = true;
  /// Whether tags are applied: <b>, <i>, <u>, <s>, <color=#RRGGBB>, <color=red>, <color=$honey>,
  /// <size=40>, <size=120%>, <sprite=name>, <br>, and closing tags. Unknown tags are shown as text.
  bool rich = true;

  friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

/// A text that is broken into lines for a given width. Its measurements are exact even without a
/// window, and do not depend on the window's size. Letters are drawn at the size in pixels that
/// they have on the screen. All scripts with an installed font are supported, and colour emoji.
class TextLayout {
 public:
  /// Breaks the text into lines that are at most `width` wide. A `width` of 0 or less means no limit.
  TextLayout(std::string_view text, const TextStyle& style, float width);
  ~TextLayout();
  TextLayout(TextLayout&&) noexcept;
  TextLayout& operator=(TextLayout&&) noexcept;

  /// Returns the width and height of the whole text. An empty string has the size 0 and no lines.
  Vec2 Size() const;
  int LineCount() const;

  /// Changes the style's colour without a new layout. The outline, the shadow and the colours of
  /// tags fade with its alpha.
  void SetColor(Color color);

  /// Draws the text into the area, aligned as its style says.
  void Draw(Painter& painter, const Area& area) const;

  /// Returns the largest size, from `smallest` to the style's own size, at which the text fits into the space
  /// without broken words. In scripts without spaces, words may be broken if this allows much larger letters.
  /// Returns `smallest` if no size fits.
  static float BestSize(std::string_view text, TextStyle style, Vec2 space, float smallest);

  /// Returns the sprite for the tag <sprite=name>. Set by the engine when it starts. If it returns nullptr,
  /// the name is taken for an emoji.
  static std::function<std::shared_ptr<const Sprite>(std::string_view name)> FindSprite;

 private:
  std::unique_ptr<TextLines> lines_;
};

/// Returns the picture of an emoji from the picture set or the emoji font, 256 pixels high, with a
/// transparent background. Returns nullptr if both lack it. Recently used pictures are cached.
std::shared_ptr<Texture> EmojiTexture(std::string_view characters);

}  // namespace tansy

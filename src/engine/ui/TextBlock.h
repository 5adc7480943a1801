#pragma once

#include <optional>
#include <string>

#include "base/Members.h"
#include "engine/text/TextLayout.h"
#include "engine/text/Wording.h"

namespace tansy {

class Material;

ENUM_NAMES(HorizontalAlign, Left, Center, Right)
ENUM_NAMES(VerticalAlign, Top, Middle, Bottom)

/// The look of a text. Lists the fields of `TextStyle`, so that templates can set them. The colour isn't in
/// the list, since the component of the text has a colour of its own.
struct TextLook : TextStyle {
  MEMBERS(TextLook, font, size, lineSpacing, letterSpacing, bold, italic, outline, outlineWidth, shadow,
          shadowOffset, horizontal, vertical, wrap, rich)
};

/// Base of the texts in the interface and in the world: their words, look and size. The sizes that it
/// returns are always up to date.
class TextBlock : private TextLook {
 public:
  const std::string& GetText() const { return text_.Text(); }
  void SetText(Wording words);
  /// Translates the text into the current language. Called by the class `Texts` after a change of language.
  void WriteAnew();

  /// The name of the font. Empty for the font of the interface, "title" for that of headings.
  const std::string& Font() const { return font; }
  void SetFont(std::string name) { SetField(font, std::move(name)); }
  float FontSize() const { return size; }
  void SetFontSize(float units) { SetField(size, units); }
  void SetLineSpacing(float lines) { SetField(lineSpacing, lines); }
  HorizontalAlign GetHorizontalAlign() const { return horizontal; }
  VerticalAlign GetVerticalAlign() const { return vertical; }
  void SetAlignment(HorizontalAlign across, VerticalAlign along = VerticalAlign::Middle);
  /// Sets whether lines that are too long are wrapped. If not, each paragraph stays on one line.
  void SetWrap(bool on) { SetField(wrap, on); }
  void SetRich(bool on) { SetField(rich, on); }
  void SetOutline(Color color, float width);

  /// Whether the text is drawn at the largest font size at which it fits its rectangle. The limits are
  /// `SmallestSize` and a largest size from the template, which is the font size by default.
  bool BestFit() const { return bestFit_; }
  void SetBestFit(bool on) { SetField(bestFit_, on); }
  float SmallestSize() const { return smallestSize_; }

  /// Returns the width that the text needs at its font size if each paragraph stays on one line.
  float PreferredWidth() const;
  /// Returns the height of the text at its font size and its current width.
  float PreferredHeight() const;
  /// Returns the number of lines as currently shown.
  int LineCount() const;
  /// Returns the font size at which the text is currently shown.
  virtual float ShownSize() const { return FittingSize(); }
  /// Returns the width and height of the text as currently shown. They may exceed those of its rectangle.
  Vec2 ShownExtent() const;

  HAS_MEMBERS(TextBlock)

 protected:
  /// Returns the space in which the text is laid out. A width of 0 means no limit.
  virtual Vec2 Space() const = 0;
  /// Called when the size of the text may have changed.
  virtual void OnMeasuresChanged() {}
  /// Returns the layout of the text as currently shown.
  TextLayout& ShownLayout() const;
  /// Returns the largest font size at which the text fits its space, or the font size if BestFit is off.
  float FittingSize() const;
  /// Uses the outline that the material sets for texts, if it sets one.
  void TakeOutline(const Material* material);
  void ForgetLayout();

 private:
  template <class>
  friend class MemberDescription;

  template <class T>
  void SetField(T& field, T value) {
    if (field == value) return;
    field = std::move(value);
    ForgetLayout();
  }
  TextStyle StyleAt(float units) const;
  TextLayout& LayOut(float width, float units) const;

  Wording text_;
  bool bestFit_ = false;
  float smallestSize_ = 18;
  float largestSize_ = 0;
  Color materialOutline_ = Color::Clear;
  float materialOutlineWidth_ = 0;

  mutable std::optional<TextLayout> layout_;
  mutable float layoutWidth_ = 0;
  mutable float layoutSize_ = 0;
  mutable std::optional<float> preferredWidth_;
  mutable Vec2 fittedSpace_{-1, -1};
  mutable float fittedSize_ = 0;
};

}  // namespace tansy

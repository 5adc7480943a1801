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

/// TextStyle as a record for templates; the colour is the component's own.
struct TextLook : TextStyle {
  MEMBERS(TextLook, font, size, lineSpacing, letterSpacing, bold, italic, outline, outlineWidth, shadow,
          shadowOffset, horizontal, vertical, wrap, rich)
};

/// What the texts of the interface and of the world have in common: the words,
/// how they look, and what they measure. Every measure holds at once after a
/// change; the layout behind it is made when it is first needed, and kept.
class TextBlock : private TextLook {
 public:
  const std::string& GetText() const { return text_.Text(); }
  void SetText(Wording words);
  /// Writes the words in the language of this moment. The language table does so after a change.
  void WriteAnew();

  /// Empty is the interface font, "title" the plump one for headings.
  const std::string& Font() const { return font; }
  void SetFont(std::string name) { Change(font, std::move(name)); }
  float FontSize() const { return size; }
  void SetFontSize(float units) { Change(size, units); }
  void SetLineSpacing(float lines) { Change(lineSpacing, lines); }
  HorizontalAlign GetHorizontalAlign() const { return horizontal; }
  VerticalAlign GetVerticalAlign() const { return vertical; }
  void SetAlignment(HorizontalAlign across, VerticalAlign along = VerticalAlign::Middle);
  /// Off keeps each paragraph in one line.
  void SetWrap(bool on) { Change(wrap, on); }
  void SetRich(bool on) { Change(rich, on); }
  void SetOutline(Color color, float width);

  /// Shrinks the letters until the text fits its rectangle: from the largest size
  /// (0 for the font size) down to the smallest.
  bool BestFit() const { return bestFit_; }
  void SetBestFit(bool on) { Change(bestFit_, on); }
  float SmallestSize() const { return smallestSize_; }

  /// At the font size: the width that the text takes without a limit, and the
  /// height that it takes at the current width.
  float PreferredWidth() const;
  float PreferredHeight() const;
  /// As it is shown now.
  int LineCount() const;
  virtual float ShownSize() const { return FittingSize(); }
  /// The room that the words take, which may be more than they have.
  Vec2 ShownExtent() const;

  HAS_MEMBERS(TextBlock)

 protected:
  /// The room that the text is laid out in; 0 wide for no limit.
  virtual Vec2 Space() const = 0;
  /// The text may take another room now.
  virtual void OnMeasuresChanged() {}
  /// Ready to be drawn into the space.
  TextLayout& Shown() const;
  /// The largest size at which the text fits its space, or the font size without BestFit.
  float FittingSize() const;
  /// A material may bring an outline with it.
  void TakeOutline(const Material* material);
  void Forget();

 private:
  template <class>
  friend class MemberDescription;

  template <class T>
  void Change(T& field, T value) {
    if (field == value) return;
    field = std::move(value);
    Forget();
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

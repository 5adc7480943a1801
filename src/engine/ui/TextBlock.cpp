/*
 * Holds the words and style of a text and measures them on demand. Changes go through
 * ForgetLayout, which discards the cached layout, preferred width and fitted size; the const
 * getters make them again when they are next needed.
 */
#include "engine/ui/TextBlock.h"

#include "engine/ui/Material.h"

namespace tansy {

DERIVED_MEMBERS_OF(TextBlock, TextLook, text_, bestFit_, smallestSize_, largestSize_)

void TextBlock::SetText(Wording words) {
  const bool saysTheSame = words == text_;
  text_ = std::move(words);
  if (!saysTheSame) ForgetLayout();
}

void TextBlock::WriteAnew() {
  text_.UpdateText();
  // Discard the layout even if the words are the same, since another language may use another font.
  ForgetLayout();
}

void TextBlock::SetAlignment(HorizontalAlign across, VerticalAlign along) {
  SetField(horizontal, across);
  SetField(vertical, along);
}

void TextBlock::SetOutline(Color color, float width) {
  SetField(outline, color);
  SetField(outlineWidth, width);
}

void TextBlock::TakeOutline(const Material* material) {
  materialOutline_ =
      material && material->HasValue("_OutlineColor") ? material->GetColor("_OutlineColor") : Color::Clear;
  materialOutlineWidth_ = material ? material->GetFloat("_OutlineWidth") : 0;
  ForgetLayout();
}

void TextBlock::ForgetLayout() {
  layout_.reset();
  preferredWidth_.reset();
  // FittingSize compares only spaces with positive sides, so this value never matches and forces a
  // new search.
  fittedSpace_ = {-1, -1};
  // Comes after the caches are cleared, so that an override that measures the text gets new
  // values.
  OnMeasuresChanged();
}

TextStyle TextBlock::StyleAt(float units) const {
  TextStyle style = *this;
  style.size = units;
  // A material's outline replaces the text's own only if it has a width.
  if (materialOutlineWidth_ > 0) {
    style.outline = materialOutline_;
    style.outlineWidth = materialOutlineWidth_;
  }
  return style;
}

// Keeps a single layout, for one width and size. PreferredHeight asks for the font size and
// ShownLayout for the shown size, so with BestFit each may replace the other's layout. Don't hold
// on to the result across such calls.
TextLayout& TextBlock::LayOut(float width, float units) const {
  if (!layout_ || layoutWidth_ != width || layoutSize_ != units) {
    layout_.emplace(text_.Text(), StyleAt(units), width);
    layoutWidth_ = width;
    layoutSize_ = units;
  }
  return *layout_;
}

float TextBlock::FittingSize() const {
  const Vec2 space = Space();
  if (!bestFit_ || space.x <= 0 || space.y <= 0) return size;
  if (fittedSpace_ != space) {
    fittedSize_ = TextLayout::BestSize(text_.Text(), StyleAt(largestSize_ > 0 ? largestSize_ : size), space,
                                       smallestSize_);
    fittedSpace_ = space;
  }
  return fittedSize_;
}

TextLayout& TextBlock::ShownLayout() const { return LayOut(wrap ? Space().x : 0, ShownSize()); }

float TextBlock::PreferredWidth() const {
  // Measured in a temporary layout without a width limit, which leaves the cached one in place.
  if (!preferredWidth_) preferredWidth_ = TextLayout(text_.Text(), StyleAt(size), 0).Size().x;
  return *preferredWidth_;
}

float TextBlock::PreferredHeight() const { return LayOut(wrap ? Space().x : 0, size).Size().y; }
Vec2 TextBlock::ShownExtent() const { return ShownLayout().Size(); }
int TextBlock::LineCount() const { return ShownLayout().LineCount(); }

}  // namespace tansy

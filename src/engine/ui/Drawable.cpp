/*
 * Changes a drawable's material and style, and mixes its colours into the painter's tint. The
 * setters store the new value before they report it, and call OnStyleChanged last.
 */
#include "engine/ui/Drawable.h"

#include "engine/graphics/Painter.h"
#include "engine/ui/Styles.h"

namespace tansy {

MEMBERS_OF(Drawable, style_, color_, material_)

void Drawable::SetMaterial(std::shared_ptr<Material> material) {
  material_.Set(std::move(material));
  GetNode().LookChanged();
  OnStyleChanged();
}

// The change is reported before the caller makes it, so a reference kept for later changes reports
// nothing.
Material& Drawable::OwnMaterial() {
  GetNode().LookChanged();
  return material_.Own();
}

void Drawable::SetStyle(std::string_view name) {
  if (!Styles::Replace(style_.name, name, *this)) return;
  style_.name = name;
  GetNode().LookChanged();
  OnStyleChanged();
}

void Drawable::TintOwn(Painter& painter) const {
  Color tint = painter.CurrentTint() * color_;
  if (const Material* material = MaterialPointer()) {
    tint = tint * material->GetColor();
    painter.SetTone(material->GetTone());
  }
  painter.SetTint(tint);
}

void ValueTraits<StyleName>::Read(StyleName& style, const Json& json, ReadContext&) {
  if (!json.IsNull()) style.owner_.SetStyle(json.ToText());
}

}  // namespace tansy

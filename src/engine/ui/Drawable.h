#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/Numbers.h"
#include "engine/core/Node.h"
#include "engine/ui/Material.h"

namespace tansy {

class Drawable;
class Painter;

/// The name of a drawable's style. When it is read from a template, the fields of
/// the style are set first; fields that the template sets itself override them.
class StyleName {
 public:
  explicit StyleName(Drawable& owner) : owner_(owner) {}
  StyleName& operator=(const StyleName& other) {
    name = other.name;
    return *this;
  }

  std::string name;

 private:
  friend struct ValueTraits<StyleName>;
  Drawable& owner_;
};

template <>
struct ValueTraits<StyleName> {
  static void Read(StyleName& style, const Json& json, ReadContext& context);
  static Json Write(const StyleName& style) { return style.name; }
  static bool IsEmpty(const StyleName& style) { return style.name.empty(); }
};

/// Base of everything visible: graphics of the interface, and renderers in the world. Interface paints all
/// active drawables in their drawing order. Whatever changes how a drawable looks has to report it with
/// `Node::SetLook` or `Node::LookChanged`, since a PaintedOnce shows its old picture until then.
class Drawable : public Component {
 public:
  Color GetColor() const { return color_; }
  void SetColor(Color color) { GetNode().SetLook(color_, color); }
  float Alpha() const { return color_.a; }
  void SetAlpha(float alpha) { GetNode().SetLook(color_.a, ToShare(alpha)); }

  /// Returns the material, which other drawables may share.
  std::shared_ptr<Material> GetMaterial() const {
    return material_.Get() ? material_.Get() : Material::SpriteDefault();
  }
  /// Returns null if the drawable has the default material.
  const Material* MaterialPointer() const { return material_.Get().get(); }
  /// Sets the material. Null restores the default material.
  void SetMaterial(std::shared_ptr<Material> material);
  /// Returns the drawable's own copy of its material, made on first use. Changes to it affect no other
  /// drawable. Call this function for each change, because it also reports the change to a PaintedOnce.
  Material& OwnMaterial();

  /// Applies a style from the content's styles.json, such as "panel" or "title", after resetting the fields
  /// that the previous style has set. An empty name only removes the previous style.
  void SetStyle(std::string_view name);

  /// Draws the drawable in its node's units. The caller has already applied the node's transform, and the
  /// colours and masks of all parents. `Paint` has to apply the drawable's own colour.
  virtual void Paint(Painter& painter) = 0;
  /// Whether to paint the drawable even while it is transparent, so that it is ready when it fades in.
  virtual bool IsGettingReady() const { return false; }

  HAS_MEMBERS(Drawable)

 protected:
  /// Multiplies the painter's tint by the colours of the drawable and its material. Also sets the painter's
  /// saturation and brightness to those of the material.
  void TintOwn(Painter& painter) const;
  /// Called after a style or material was set. Discards values that were computed from the fields.
  virtual void OnStyleChanged() {}

 private:
  StyleName style_{*this};
  Color color_ = Color::White;
  MaterialSlot material_;
};

}  // namespace tansy

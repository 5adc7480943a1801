#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "base/Numbers.h"
#include "engine/core/Component.h"
#include "engine/ui/Material.h"

namespace tansy {

class Drawable;
class Painter;

/// The name of the look that a drawable was given. Read from a template, it
/// first puts the look's fields in place; those the template names itself follow.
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

/// What can be seen: graphics of the interface, and renderers in the world. The
/// interface paints all that are active, in their order, once in every frame.
class Drawable : public Component {
 public:
  Color GetColor() const { return color_; }
  void SetColor(Color color) { color_ = color; }
  float Alpha() const { return color_.a; }
  void SetAlpha(float alpha) { color_.a = ToShare(alpha); }

  /// The material, which others may share.
  std::shared_ptr<Material> GetMaterial() const {
    return material_.Get() ? material_.Get() : Material::SpriteDefault();
  }
  /// Null while it is the default one.
  const Material* MaterialPointer() const { return material_.Get().get(); }
  /// None goes back to the default one.
  void SetMaterial(std::shared_ptr<Material> material);
  /// This object's own copy, made when it is first asked for.
  Material& OwnMaterial() { return material_.Own(); }

  /// One of the looks in the content's styles.json, such as "panel" or "title": sets the
  /// fields that the style names, and takes back those of the style before it.
  void SetStyle(std::string_view name);

  /// Draws in this node's units. Place, tint and clips of the whole chain of
  /// parents are set already; the own colour is not.
  virtual void Paint(Painter& painter) = 0;
  /// Whether it is painted even while it is clear, to be ready when it fades in.
  virtual bool IsGettingReady() const { return false; }

  HAS_MEMBERS(Drawable)

 protected:
  /// The painter's tint becomes the own colour, below what the parents set, and its tone
  /// that of the material.
  void TintOwn(Painter& painter) const;
  /// A style or material was set: what was worked out from fields is outdated.
  virtual void OnLookChanged() {}

 private:
  StyleName style_{*this};
  Color color_ = Color::White;
  MaterialSlot material_;
};

}  // namespace tansy

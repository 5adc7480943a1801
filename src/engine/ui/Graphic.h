#pragma once

#include <memory>

#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"

namespace tansy {

class Material;
class Painter;

/// What draws itself inside its rectangle: images, texts, skeletal graphics.
class Graphic : public Component {
 public:
  Color GetColor() const { return color_; }
  void SetColor(Color color) { color_ = color; }
  float Alpha() const { return color_.a; }
  void SetAlpha(float alpha) { color_.a = alpha; }

  /// Whether touches end here. A clear graphic without a picture is a hit area.
  bool CatchesTaps() const { return catchesTaps_; }
  void SetCatchesTaps(bool on) { catchesTaps_ = on; }
  /// How far inside the edges touches begin to count: left, bottom, right, top.
  /// Negative values enlarge the area.
  Vec4 HitMargins() const { return hitMargins_; }
  void SetHitMargins(Vec4 margins) { hitMargins_ = margins; }
  /// Whether a point, in this node's units, counts as on the graphic.
  virtual bool Contains(Vec2 point) const;

  /// The material shared by default; writing to this object's own makes a copy first.
  std::shared_ptr<Material> GetMaterial() const { return material_; }
  void SetMaterial(std::shared_ptr<Material> material) { material_ = std::move(material); }

  /// Draws into the rectangle, in this node's units. Place, tint and clips of
  /// the whole chain of parents are set already.
  virtual void Paint(Painter& painter) = 0;
  /// How large the graphic would like to be, for layouts. 0 for no wish.
  virtual Vec2 PreferredSize() const { return {0, 0}; }

  void OnCreate() override { Object().MakeRect(); }

  MEMBERS(Graphic, (color_, As("color")), catchesTaps_, hitMargins_)

 protected:
  Color color_ = Color::White;
  bool catchesTaps_ = true;
  Vec4 hitMargins_{0, 0, 0, 0};
  std::shared_ptr<Material> material_;
};

}  // namespace tansy

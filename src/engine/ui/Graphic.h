#pragma once

#include "engine/core/SceneObject.h"
#include "engine/ui/Drawable.h"

namespace tansy {

/// What draws itself inside its rectangle: images, texts, skeletal graphics.
class Graphic : public Drawable {
 public:
  /// Whether touches end here. A clear graphic without a picture is a hit area.
  bool CatchesTaps() const { return catchesTaps_; }
  void SetCatchesTaps(bool on) { catchesTaps_ = on; }
  /// How far inside the edges touches begin to count: left, bottom, right, top.
  /// Negative values enlarge the area.
  Vec4 HitMargins() const { return hitMargins_; }
  void SetHitMargins(Vec4 margins) { hitMargins_ = margins; }
  /// Whether a point, in this node's units, counts as on the graphic.
  virtual bool Contains(Vec2 point) const;

  /// What a mask on this object lets through, and what a hole opens: opaque
  /// whatever the graphic's colour is.
  virtual void PaintShape(Painter& painter) const;
  /// How large the graphic would like to be, for layouts. 0 for no wish.
  virtual Vec2 PreferredSize() const { return {0, 0}; }

  void OnCreate() override { Object().MakeRect(); }

  HAS_MEMBERS(Graphic)

 private:
  bool catchesTaps_ = true;
  Vec4 hitMargins_{0, 0, 0, 0};
};

/// Whether the object itself carries an image, a text or a skeletal graphic.
bool HasGraphic(const SceneObject& object);

}  // namespace tansy

#pragma once

#include "engine/core/SceneObject.h"
#include "engine/ui/Drawable.h"

namespace tansy {

/// A drawable that draws inside its rectangle: an image, a text or a skeletal graphic.
class Graphic : public Drawable {
 public:
  /// Whether touches hit this graphic instead of passing through it. A
  /// transparent graphic without a sprite serves as an invisible touch area.
  bool CatchesTaps() const { return catchesTaps_; }
  void SetCatchesTaps(bool on) { catchesTaps_ = on; }
  /// How much smaller the touch area is than the rectangle: left,
  /// bottom, right, top. Negative values enlarge it.
  Vec4 HitMargins() const { return hitMargins_; }
  void SetHitMargins(Vec4 margins) { hitMargins_ = margins; }
  /// Whether a touch at this point, in this node's units, hits the graphic.
  virtual bool Contains(Vec2 point) const;

  /// Paints only the graphic's shape, opaque whatever its colour is. Used if the graphic gives a mask its
  /// shape or marks a hole.
  virtual void PaintShape(Painter& painter) const;
  /// Returns the size that the graphic requests from layouts; 0 if it requests none.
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

#pragma once

#include <memory>

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PictureEdge.h"
#include "engine/ui/Styles.h"

namespace tansy {

/// Simple stretches the picture, Sliced keeps its borders unstretched, Tiled
/// repeats it, Filled shows the part that a progress has reached.
enum class ImageType { Simple, Sliced, Tiled, Filled };
ENUM_NAMES(ImageType, Simple, Sliced, Tiled, Filled)

enum class FillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 };
ENUM_NAMES(FillMethod, Horizontal, Vertical, Radial90, Radial180, Radial360)

/// A picture of the interface or, without a sprite, a box that looks as its style
/// says: one colour or a gradient, round corners, a border, a soft shadow.
class Image final : public Graphic {
 public:
  const std::shared_ptr<const Sprite>& GetSprite() const { return sprite_; }
  void SetSprite(std::shared_ptr<const Sprite> sprite);
  const BoxStyle& Box() const { return box_; }
  void SetBox(const BoxStyle& box) { static_cast<BoxStyle&>(box_) = box; }
  /// What lies around a picture that is shown whole.
  void SetEdge(const PictureEdge& edge) { edge_ = edge; }

  ImageType GetType() const { return type_; }
  void SetType(ImageType type) { type_ = type; }
  void SetKeepAspect(bool on) { keepAspect_ = on; }

  /// How much shows of a Filled image, 0 to 1.
  float FillAmount() const { return fillAmount_; }
  void SetFillAmount(float amount) { fillAmount_ = ToShare(amount); }
  void SetFillMethod(FillMethod method) { fillMethod_ = method; }
  /// Where filling begins. Horizontal: left, right. Vertical: bottom, top. Radial90
  /// turns around the corners lower left, upper left, upper right, lower right;
  /// Radial180 around the middles of bottom, left, top, right; Radial360 around the
  /// centre, from bottom, right, top, left on.
  void SetFillOrigin(int origin) { fillOrigin_ = origin; }
  void SetFillClockwise(bool on) { fillClockwise_ = on; }

  /// How many pixels of the sprite one unit shows at its natural size.
  float PixelsPerUnit() const;
  /// 0 takes the sprite's own.
  void SetPixelsPerUnit(float pixels);
  /// Gives the rectangle the sprite's natural size, without stretching along the parent.
  void SetNativeSize();

  void Paint(Painter& painter) override;
  void PaintShape(Painter& painter) const override;
  Vec2 PreferredSize() const override;

  HAS_MEMBERS(Image)

 private:
  /// The rectangle, or the part of it that keeps the sprite's shape.
  Area Frame() const;
  void PaintWhole(Painter& painter) const;
  void PaintFilled(Painter& painter) const;
  void PaintBar(Painter& painter) const;
  void PaintPart(Painter& painter, const Area& part) const;
  void PaintSlices(Painter& painter) const;
  void PaintTiles(Painter& painter) const;

  std::shared_ptr<const Sprite> sprite_;
  BoxLook box_;
  PictureEdge edge_;
  ImageType type_ = ImageType::Simple;
  bool keepAspect_ = false;
  float fillAmount_ = 1;
  FillMethod fillMethod_ = FillMethod::Horizontal;
  int fillOrigin_ = 0;
  bool fillClockwise_ = true;
  float pixelsPerUnit_ = 0;
};

}  // namespace tansy

#pragma once

#include <memory>

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PictureEdge.h"
#include "engine/ui/Styles.h"

namespace tansy {

/// Simple stretches the picture, Sliced keeps its borders unstretched, Tiled repeats it, and Filled shows
/// only a part of it, as in a progress bar.
enum class ImageType { Simple, Sliced, Tiled, Filled };
ENUM_NAMES(ImageType, Simple, Sliced, Tiled, Filled)

enum class FillMethod { Horizontal, Vertical, Radial90, Radial180, Radial360 };
ENUM_NAMES(FillMethod, Horizontal, Vertical, Radial90, Radial180, Radial360)

/// An image of the interface. Without a sprite it is a box with a style:
/// one colour or a gradient, round corners, a border, a soft shadow.
class Image final : public Graphic {
 public:
  const std::shared_ptr<const Sprite>& GetSprite() const { return sprite_; }
  void SetSprite(std::shared_ptr<const Sprite> sprite);
  const BoxStyle& Box() const { return box_; }
  void SetBox(const BoxStyle& box) {
    static_cast<BoxStyle&>(box_) = box;
    GetNode().LookChanged();
  }
  /// Sets the outline and the shadow of the sprite. They are drawn only if the type is Simple.
  void SetEdge(const PictureEdge& edge) {
    edge_ = edge;
    GetNode().LookChanged();
  }

  ImageType GetType() const { return type_; }
  void SetType(ImageType type) { GetNode().SetLook(type_, type); }
  void SetKeepAspect(bool on) { GetNode().SetLook(keepAspect_, on); }

  /// The visible fraction of a Filled image, from 0 to 1.
  float FillAmount() const { return fillAmount_; }
  void SetFillAmount(float amount) { GetNode().SetLook(fillAmount_, ToShare(amount)); }
  void SetFillMethod(FillMethod method) { GetNode().SetLook(fillMethod_, method); }
  /// Sets where filling begins, as an index into the list for the fill method. Horizontal: left, right.
  /// Vertical: bottom, top. Radial90, around a corner: lower left, upper left, upper right, lower right.
  /// Radial180, around the middle of an edge: bottom, left, top, right. Radial360, around the centre,
  /// starting at: bottom, right, top, left.
  void SetFillOrigin(int origin) { GetNode().SetLook(fillOrigin_, origin); }
  void SetFillClockwise(bool on) { GetNode().SetLook(fillClockwise_, on); }

  /// Returns how many pixels of the sprite are shown per interface unit when the image has its natural size.
  float PixelsPerUnit() const;
  /// Sets how many pixels of the sprite are shown per interface unit when the image has its natural size. 0
  /// uses the value of the sprite.
  void SetPixelsPerUnit(float pixels);
  /// Sets the rectangle to the sprite's natural size. The rectangle then no longer stretches with its parent.
  void SetNativeSize();

  void Paint(Painter& painter) override;
  void PaintShape(Painter& painter) const override;
  Vec2 PreferredSize() const override;

  HAS_MEMBERS(Image)

 private:
  /// Returns the rectangle or, if the aspect ratio is kept, the part of it that the sprite fills.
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

#pragma once

#include <memory>
#include <span>
#include <vector>

#include "base/Vectors.h"
#include "engine/graphics/Affine.h"
#include "engine/graphics/PixelArea.h"
#include "engine/graphics/Texture.h"

namespace tansy {

class TiledPicture;

/// The direction of a box's gradient: from the upper edge down, or from the middle outwards to all edges.
enum class Gradient { Down, Outwards };

/// The look of a box. Lengths are in the painter's local units and are scaled by its placement (see
/// `Painter::SetPlacement`): an uneven scale turns a round box into an ellipse.
struct BoxStyle {
  /// Colour at the upper edge. With Gradient::Outwards, in the middle.
  Color top = Color::White;
  /// Colour at the lower edge. With Gradient::Outwards, at all edges.
  Color bottom = Color::White;
  Gradient gradient = Gradient::Down;
  float radius = 0;
  /// Radius of the lower corners. If negative, `radius` is used.
  float lowerRadius = -1;
  Color border = Color::Clear;
  float borderWidth = 0;
  Color shadow = Color::Clear;
  Vec2 shadowOffset{0, 0};
  float shadowBlur = 0;
  /// Strength of a soft highlight on the upper half, from 0 to 1.
  float gloss = 0;

  friend bool operator==(const BoxStyle&, const BoxStyle&) = default;
};

enum class Blend { Normal, Add };

/// A change of saturation and brightness.
struct Tone {
  /// Factor for the saturation: 0 turns colours grey, 1 keeps them, larger values make them stronger.
  float saturation = 1;
  /// Factor for the brightness.
  float value = 1;

  Color operator()(Color color) const;
  friend bool operator==(const Tone&, const Tone&) = default;
};

/// A change of the colours of an object and all its descendants, such as the blue of an evening or the dust
/// on a ruin.
struct Light {
  Color color = Color::White;
  Tone tone;

  /// Returns the combined light for a child object. `inner` is the child's own light; this light is the one
  /// of its parent.
  Light operator*(const Light& inner) const {
    return {color * inner.color, {tone.saturation * inner.tone.saturation, tone.value * inner.tone.value}};
  }
};

/// Whether drawing after `EndMask` is visible where the mask is opaque (`Inside`) or where it is transparent
/// (`Outside`).
enum class MaskSide { Inside, Outside };

/// A corner of a shape, and the position in the texture that is shown there, in texels.
struct Corner {
  Vec2 position;
  Vec2 texel;
};

/// Records the drawing operations of a frame and turns them into pixels. The operations only note what to
/// draw. Finish paints it, but does nothing if the frame equals the previous one. So a scene at rest costs
/// no painting. The same code runs with and without a window, so both give the same pictures.
///
/// All edges are soft. If pictures or shapes share a whole side, from corner to corner, no seam is
/// visible between them, however they are rotated.
class Painter {
 public:
  Painter();
  ~Painter();

  /// Begins a frame of this size in pixels.
  void Begin(int width, int height, Color background);

  /// Makes this frame faster to paint but less sharp, for frames that are shown only for a moment. If a
  /// slightly larger version of a picture is in memory, it is used instead of making one in the exact size.
  void PreferSpeed();

  /// Begins a TiledPicture instead of a frame. It has no fixed size, and it is transparent where nothing is
  /// drawn. `seen` is the part that has to be painted, in pixels from the origin of the picture, with y up.
  void BeginPicture(const Area& seen);
  /// Ends the picture that BeginPicture began, and repaints the parts of `picture` that have changed.
  void FinishPicture(TiledPicture& picture);

  /// Sets the placement of the following operations: the transformation from their local units to pixels,
  /// with y up.
  void SetPlacement(const Affine& toPixels);
  /// Returns the current placement. Texts use it to find their size in pixels.
  const Affine& Placement() const;
  /// Sets the tint. The colours of all following operations are multiplied by it.
  void SetTint(Color tint);
  Color CurrentTint() const;
  /// Sets the saturation and brightness of the following pictures and boxes. They are applied before the
  /// tint.
  void SetTone(const Tone& tone);
  /// Sets the light for all following operations. It is applied after the tint. The alpha of the light's
  /// colour is ignored.
  void SetLight(const Light& light);
  void SetBlend(Blend blend);

  void Box(const Area& area, const BoxStyle& style);
  /// Draws the part `source` of a texture, in texels, stretched over `target`. The colours at its edges don't
  /// mix with those of the texels around it.
  void Picture(const std::shared_ptr<const Texture>& texture, const Area& source, const Area& target);
  /// Draws a tiled picture. Each of its pixels is as large as one unit of the placement.
  void Picture(const TiledPicture& picture);
  /// Draws a convex shape. Without a texture, it is filled with the tint.
  void Shape(const std::shared_ptr<const Texture>& texture, std::span<const Corner> corners);

  /// Limits the following operations to this area, until PopClip. Clips that were pushed before still apply.
  void PushClip(const Area& area);
  void PopClip();
  /// Begins a mask. Operations up to EndMask are not visible, but shape the mask. Operations after
  /// EndMask are only visible where the mask is opaque (Inside) or transparent (Outside), until
  /// PopMask. Where the mask is half transparent, they are half transparent, too.
  void BeginMask(MaskSide side);
  void EndMask();
  void PopMask();

  /// Returns a small, blurred picture of everything that was drawn so far in this frame. `pixels` is about
  /// how far colours spread, in pixels of the frame. Returns nullptr between BeginPicture and FinishPicture.
  std::shared_ptr<Texture> Blurred(float pixels);
  /// Size in pixels of the frame that is being drawn.
  Vec2 FrameSize() const;

  /// Paints the frame. Returns false if it equals the previous frame, so that no pixel has changed.
  bool Finish();

  int Width() const;
  int Height() const;
  /// The painted frame, with the upper row first. Each pixel has four bytes: blue, green, red, 255.
  std::span<const uint32_t> Pixels() const;
  /// Returns the parts of the frame that were painted since the last call, or since the size of the frame
  /// changed.
  std::vector<PixelArea> TakeChanges();
  /// Returns a copy of the painted frame.
  std::shared_ptr<Texture> Capture() const;

 private:
  struct Work;
  std::unique_ptr<Work> work_;
};

}  // namespace tansy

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

/// Down leads from the upper edge to the lower one, Outwards from the middle to all edges.
enum class Gradient { Down, Outwards };

/// How a box looks: a few fields that make a plain rectangle a pleasant one. Lengths are in
/// the units of the placement and follow it: scaled unevenly, a round box is an ellipse.
struct BoxStyle {
  /// The colours at the upper and at the lower edge, or in the middle and at the edges.
  Color top = Color::White;
  Color bottom = Color::White;
  Gradient gradient = Gradient::Down;
  float radius = 0;
  /// Of the lower corners; below 0 they are like the upper ones.
  float lowerRadius = -1;
  Color border = Color::Clear;
  float borderWidth = 0;
  Color shadow = Color::Clear;
  Vec2 shadowOffset{0, 0};
  float shadowBlur = 0;
  /// A soft light along the upper half, 0 for none and 1 for a wet shine.
  float gloss = 0;

  friend bool operator==(const BoxStyle&, const BoxStyle&) = default;
};

enum class Blend { Normal, Add };

/// What colours keep of themselves.
struct Tone {
  /// 0 is grey, 1 leaves them as they are, more makes them stronger.
  float saturation = 1;
  /// How bright they are; 1 is as they are.
  float value = 1;

  Color operator()(Color color) const;
  friend bool operator==(const Tone&, const Tone&) = default;
};

/// What a whole branch is seen in: the blue of an evening, the dust of a ruin.
struct Light {
  Color color = Color::White;
  Tone tone;

  /// The light of a branch in that of another one.
  Light operator*(const Light& inner) const {
    return {color * inner.color, {tone.saturation * inner.tone.saturation, tone.value * inner.tone.value}};
  }
};

/// Where a mask lets later drawing through.
enum class MaskSide { Inside, Outside };

/// A corner of a shape, with the texel it shows.
struct Corner {
  Vec2 position;
  Vec2 texel;
};

/// Collects what one frame shows, then turns it into pixels. Drawing operations
/// only note what is to be drawn; Finish paints it, and does nothing when the
/// frame equals the one before, so a scene at rest costs no painting. The window
/// and a run without one use the same code, so their pictures are the same.
///
/// All edges are soft. Pictures and shapes that meet at a whole side, corner to
/// corner, leave no seam between them, however they are turned.
class Painter {
 public:
  Painter();
  ~Painter();

  /// Begins a frame of this many pixels.
  void Begin(int width, int height, Color background);

  /// The frame is needed at once and for a moment: no picture is brought to its size if one that is a
  /// little larger is there.
  void Hurry();

  /// Begins a picture instead: without edges, clear where nothing is drawn, its pixel 0, 0
  /// where the placement is 0, 0. `seen` is the part of it that has to be there.
  void BeginPicture(const Area& seen);
  /// Paints what has changed in it.
  void FinishPicture(TiledPicture& picture);

  /// Where following operations draw: from local units to pixels, y up.
  void Place(const Affine& toPixels);
  /// The placement that holds now: text picks its size in pixels by it.
  const Affine& Placement() const;
  /// Multiplies the colour of all following operations.
  void Tint(Color tint);
  Color CurrentTint() const;
  /// Changes the colours of pictures and boxes before they are tinted.
  void SetTone(const Tone& tone);
  /// Changes all colours, after they were tinted. Its alpha has no say.
  void SetLight(const Light& light);
  void SetBlend(Blend blend);

  void Box(const Area& area, const BoxStyle& style);
  /// `source` is in texels; it is stretched over `target`. What lies beside it in the
  /// texture never shines through.
  void Picture(const std::shared_ptr<const Texture>& texture, const Area& source, const Area& target);
  /// A pixel of this one is one unit.
  void Picture(const TiledPicture& picture);
  /// A convex shape. Without a texture it is filled with the tint.
  void Shape(const std::shared_ptr<const Texture>& texture, std::span<const Corner> corners);

  /// Following operations show only inside this area (and inside the clips around it).
  void PushClip(const Area& area);
  void PopClip();
  /// What is drawn up to EndMask is not shown: where it would be opaque, later
  /// operations show (Inside) or stay away (Outside), until PopMask. Where it would be
  /// half clear, they are too.
  void BeginMask(MaskSide side);
  void EndMask();
  void PopMask();

  /// What was drawn so far, blurred so far as this many pixels: a small picture of the
  /// whole frame. None for a picture without edges.
  std::shared_ptr<Texture> Blurred(float pixels);
  /// Of the frame that is being drawn, in pixels.
  Vec2 FrameSize() const;

  /// Paints the frame that was begun. False when it equals the frame before, whose pixels stand.
  bool Finish();

  int Width() const;
  int Height() const;
  /// The painted frame, the upper row first, four bytes a pixel: blue, green, red, 255.
  std::span<const uint32_t> Pixels() const;
  /// The parts that were painted since this was last asked, or since the size changed.
  std::vector<PixelArea> TakeChanges();
  /// A copy of the painted frame.
  std::shared_ptr<Texture> Capture() const;

 private:
  struct Work;
  std::unique_ptr<Work> work_;
};

}  // namespace tansy

#pragma once

#include <cmath>
#include <memory>
#include <span>
#include <vector>

#include "engine/graphics/PaintFrame.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Seams.h"

namespace tansy {

/// Turns the operations of a Painter into the commands of a frame. Converts positions to pixels, and applies
/// clips and masks.
class FrameMaker {
 public:
  /// Whether a point can be drawn: both coordinates are numbers between minus one million and one million.
  static bool IsSound(Vec2 v) { return std::abs(v.x) < 1e6f && std::abs(v.y) < 1e6f; }

  PaintFrame frame;
  Affine placement;
  Color tint;
  Tone tone;
  Light light;
  Blend blend = Blend::Normal;
  LevelFit levelFit = LevelFit::Own;

  /// Begins a frame of this size in pixels.
  void Begin(int width, int height, Color background);
  /// Begins the frame of a TiledPicture, which has no fixed size and is transparent where nothing is drawn.
  /// `seen` is the part to paint. The upper edge of row 0 is at y = 0, and the rows above it have negative
  /// numbers.
  void BeginPicture(const PixelArea& seen);
  /// Ends the frame: closes all open masks, and makes the resized copies of textures that are used for the
  /// first time.
  void End();

  void AddBox(const Area& area, const BoxStyle& style);
  void AddPicture(const std::shared_ptr<const Texture>& texture, const Area& source, const Area& target);
  void AddShape(const std::shared_ptr<const Texture>& texture, std::span<const Corner> corners);
  /// Draws a texture level, which is a resized copy of a texture. Its pixels must exist already. `sum` is a
  /// checksum of these pixels: equal sums mean equal pixels.
  void AddLevel(const std::shared_ptr<const TextureLevel>& level, uint64_t sum,
                std::span<const Corner> corners);
  /// Like AddLevel above, but much faster. Only works if the placement moves everything by whole pixels.
  /// Draws the pixels of `area`, which are counted from the origin to the right and down. `corner` is the
  /// place of the level's upper-left texel.
  void AddLevel(const std::shared_ptr<const TextureLevel>& level, uint64_t sum, const PixelArea& area,
                Vec2 corner);

  void PushClip(const Area& area);
  void PopClip();
  void BeginMask(MaskSide side);
  void EndMask();
  void PopMask();

  /// Whether an area, with the current placement, certainly lies outside the part to paint.
  bool IsOutOfSight(const Area& area) const;

 private:
  struct Clip {
    PixelArea area;
    /// Whether the clip is rotated. Then `area` can not describe it, and a mask limits the drawing instead.
    bool isMask;
  };
  struct Mask {
    MaskSide side;
    /// Index in the frame's commands of the command that opens the mask.
    size_t opened;
    /// Until the mask is popped, nothing is drawn outside this area.
    PixelArea limit;
    bool isDrawn = false;
    /// `drawn` is the area that the operations between BeginMask and EndMask cover. `needed` is the area of
    /// the operations after EndMask, which are drawn through the mask.
    PixelArea drawn{}, needed{};
  };

  void Begin(float zeroRow);
  /// Whether the texture's file is still being unpacked. If so, this is noted in the frame.
  bool IsWaitingFor(const Texture& texture);
  Vec2 ToPixel(Vec2 local) const;
  /// Returns the colour as it looks with the current tint and light.
  Color LitColor(Color color) const;
  /// Whether a shape certainly lies outside the part to paint. No point of the shape is farther from `middle`
  /// than `reach`, to the sides or up and down. Large pictures consist mostly of such shapes, so it saves
  /// time to leave them out early.
  bool IsOutOfSight(Vec2 middle, Vec2 reach) const;
  /// Adds a command for the rectangle between two corners, limited by the current clip and mask.
  /// Returns nullptr if nothing of it is visible.
  PaintCommand* Add(PaintCommand::Kind kind, Vec2 low, Vec2 high);
  /// Notes in the command that it hides everything below it, in the rectangle between the corners `low` and
  /// `high`. A border of `margin` pixels inside this rectangle is left out.
  static void NoteCover(PaintCommand& command, Vec2 low, Vec2 high, float margin);
  PaintCommand& AddMaskCommand(PaintCommand::Kind kind);
  /// The picture on a shape. If `level` is set, the shape shows this resized copy of a texture. Otherwise, a
  /// resized copy of `texture` is chosen later.
  struct Texels {
    std::shared_ptr<const Texture> texture;
    TexelArea area;
    /// Whether the resized copy of the texture is chosen for the exact scale of this shape. False for the
    /// triangles of a mesh: their scales differ, so each is rounded up to a power of 2. Then most triangles
    /// use the same copy, which looks better.
    bool hasOwnSize = true;
    std::shared_ptr<const TextureLevel> level;
    uint64_t sum = 0;
  };
  void AddShape(Texels texels, std::span<const Corner> corners);
  void FindTexels(PaintShape& shape, Texels& texels, std::span<const Corner> corners);
  /// Sets the picture on the shape. `right` and `down` are the steps in the texture from one pixel to the
  /// next, and `first` is the texel at the origin of the frame.
  void SetTexels(PaintShape& shape, const Texels& texels, Vec2 right, Vec2 down, Vec2 first);
  void MakeLevels();
  void AddSides(bool isTurnedOver);

  /// The row of pixels whose upper edge lies at height 0. It is needed to convert positions, whose y axis
  /// points up, to rows, which are counted from the top.
  float zeroRow_ = 0;
  std::vector<Clip> clips_;
  std::vector<Mask> masks_;
  Seams seams_;
  /// The corners of the shape that is being added, in pixels.
  std::vector<Vec2> points_;
  /// A new resized copy of a texture, and the index of a command that uses it. If several commands use it,
  /// there is an entry for each. The pixels of all new copies are made together at the end of the frame.
  struct NewLevel {
    std::shared_ptr<const Texture> texture;
    std::shared_ptr<TextureLevel> level;
    size_t command;
  };
  std::vector<NewLevel> newLevels_;
};

}  // namespace tansy

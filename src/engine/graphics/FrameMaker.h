#pragma once

#include <cmath>
#include <memory>
#include <span>
#include <vector>

#include "engine/graphics/PaintFrame.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Seams.h"

namespace tansy {

/// Turns the operations of a Painter into the commands of a frame. Converts positions to pixels,
/// and tells each command its clip and its mask.
class FrameMaker {
 public:
  /// Whether a point can be drawn: it is a number, and less than a million pixels away.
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
  /// Begins a picture without limits, which is transparent where nothing is drawn. Its row 0 lies
  /// directly below height 0.
  void BeginPicture(const PixelArea& seen);
  /// Closes all open masks and fills the new texture levels.
  void End();

  void AddBox(const Area& area, const BoxStyle& style);
  void AddPicture(const std::shared_ptr<const Texture>& texture, const Area& source, const Area& target);
  void AddShape(const std::shared_ptr<const Texture>& texture, std::span<const Corner> corners);
  /// Draws a whole level. `sum` identifies its pixels: equal sums mean equal pixels.
  void AddLevel(const std::shared_ptr<const TextureLevel>& level, uint64_t sum,
                std::span<const Corner> corners);

  void PushClip(const Area& area);
  void PopClip();
  void BeginMask(MaskSide side);
  void EndMask();
  void PopMask();

 private:
  struct Clip {
    PixelArea area;
    /// True if the area is not parallel to the pixels, so that a mask limits it.
    bool isMask;
  };
  struct Mask {
    MaskSide side;
    /// Index of the mask's first command.
    size_t opened;
    /// The area in which operations behind this mask can be visible.
    PixelArea limit;
    bool isDrawn = false;
    /// `drawn` is the area in which the mask was drawn, `needed` the area in which later commands use it.
    PixelArea drawn{}, needed{};
  };

  void Begin(float zeroRow);
  Vec2 ToPixel(Vec2 local) const;
  /// Returns the colour with the current tint and light.
  Color Seen(Color color) const;
  /// Adds a command for the rectangle between two corners, limited by the current clip and mask.
  /// Returns nullptr if nothing of it is visible.
  PaintCommand* Add(PaintCommand::Kind kind, Vec2 low, Vec2 high);
  /// Notes that the command hides everything below it between two corners, except for a
  /// margin on all sides.
  static void NoteCover(PaintCommand& command, Vec2 low, Vec2 high, float margin);
  PaintCommand& AddMaskCommand(PaintCommand::Kind kind);
  /// The picture on a shape: a part of a texture, or a finished level.
  struct Texels {
    std::shared_ptr<const Texture> texture;
    TexelArea area;
    /// False for the triangles of a mesh. Their scales differ, and they look better if all use one level.
    bool hasOwnSize = true;
    std::shared_ptr<const TextureLevel> level;
    uint64_t sum = 0;
  };
  void AddShape(Texels texels, std::span<const Corner> corners);
  void FindTexels(PaintShape& shape, Texels& texels, std::span<const Corner> corners);
  void MakeLevels();
  void AddSides(bool isTurnedOver);

  /// The row whose upper edge is at height 0.
  float zeroRow_ = 0;
  std::vector<Clip> clips_;
  std::vector<Mask> masks_;
  Seams seams_;
  /// The corners of the shape that is being added, in pixels.
  std::vector<Vec2> points_;
  /// A level that has no pixels yet, and the index of the first command that uses it. All new
  /// levels are filled together at the end of the frame.
  struct NewLevel {
    std::shared_ptr<const Texture> texture;
    std::shared_ptr<TextureLevel> level;
    size_t command;
  };
  std::vector<NewLevel> newLevels_;
};

}  // namespace tansy

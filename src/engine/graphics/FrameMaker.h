#pragma once

#include <cmath>
#include <memory>
#include <span>
#include <vector>

#include "engine/graphics/PaintFrame.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Seams.h"

namespace tansy {

/// Turns what a painter is told into the commands of a frame: places become pixels, and
/// each command learns which clips and masks hold for it.
class FrameMaker {
 public:
  /// Nothing farther away than a million pixels is drawn, nor what is no number.
  static bool IsSound(Vec2 v) { return std::abs(v.x) < 1e6f && std::abs(v.y) < 1e6f; }

  PaintFrame frame;
  Affine placement;
  Color tint;
  Tone tone;
  Light light;
  Blend blend = Blend::Normal;
  LevelFit levelFit = LevelFit::Own;

  /// A frame of this many pixels.
  void Begin(int width, int height, Color background);
  /// A picture without edges, clear where nothing is drawn. Its row 0 lies under height 0.
  void BeginPicture(const PixelArea& seen);
  /// Closes what was left open.
  void End();

  void AddBox(const Area& area, const BoxStyle& style);
  void AddPicture(const std::shared_ptr<const Texture>& texture, const Area& source, const Area& target);
  void AddShape(const std::shared_ptr<const Texture>& texture, std::span<const Corner> corners);
  /// Shows all of a level as it is. Equal `sum`s mean equal pixels.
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
    /// It does not lie along the pixels.
    bool isMask;
  };
  struct Mask {
    MaskSide side;
    /// Its first command.
    size_t opened;
    /// Where anything can show that is drawn through this mask.
    PixelArea limit;
    bool isDrawn = false;
    /// Where it was drawn, and where it has been looked through.
    PixelArea drawn{}, needed{};
  };

  void Begin(float zeroRow);
  Vec2 ToPixel(Vec2 local) const;
  /// A colour as it is seen, tinted and in its light.
  Color Seen(Color color) const;
  /// Adds what lies between two corners, as far as clips and masks let it show. Null when
  /// nothing does.
  PaintCommand* Add(PaintCommand::Kind kind, Vec2 low, Vec2 high);
  /// The command hides what lies below between two corners, less a margin on all sides.
  static void NoteCover(PaintCommand& command, Vec2 low, Vec2 high, float margin);
  PaintCommand& AddMaskCommand(PaintCommand::Kind kind);
  /// What lies on a shape: a part of a texture, or a level that was made before.
  struct Texels {
    std::shared_ptr<const Texture> texture;
    TexelArea area;
    /// The triangles of a mesh, each of a scale of its own, do better with one size for all.
    bool hasOwnSize = true;
    std::shared_ptr<const TextureLevel> level;
    uint64_t sum = 0;
  };
  void AddShape(Texels texels, std::span<const Corner> corners);
  void FindTexels(PaintShape& shape, Texels& texels, std::span<const Corner> corners);
  void MakeLevels();
  void AddSides(bool isTurnedOver);

  /// The row on whose upper edge heights begin.
  float zeroRow_ = 0;
  std::vector<Clip> clips_;
  std::vector<Mask> masks_;
  Seams seams_;
  /// The corners of the shape that is being added, in pixels.
  std::vector<Vec2> points_;
  /// A level that is first seen here, and by which command. All are made together as the frame ends.
  struct NewLevel {
    std::shared_ptr<const Texture> texture;
    std::shared_ptr<TextureLevel> level;
    size_t command;
  };
  std::vector<NewLevel> newLevels_;
};

}  // namespace tansy

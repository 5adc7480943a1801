#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "base/Vectors.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Sprite.h"

namespace tansy {

/// Returns the colour of a hex code, such as 0xbfe874 for #bfe874.
constexpr Color Hex(uint32_t rgb, float alpha = 1) {
  const auto channel = [rgb](int shift) { return static_cast<float>((rgb >> shift) & 0xFF) / 255.0f; };
  return {channel(16), channel(8), channel(0), alpha};
}

/// A random generator that depends only on its seed, so that flowers stand in the same places each time.
class Scatter {
 public:
  explicit Scatter(uint32_t seed) : state_(seed * 2654435761u + 1013904223u) {}
  /// Returns a number from 0 to just below 1.
  float Unit();
  float Between(float low, float high) { return low + (high - low) * Unit(); }
  size_t Index(size_t count) { return static_cast<size_t>(Unit() * static_cast<float>(count)); }

 private:
  uint32_t state_;
};

/// How a box or picture is placed in a sketch.
struct SketchedHow {
  float degrees = 0;
  /// The point of the box or picture that lies at the position `place`, a parameter of `Sketch::Box` and
  /// `Sketch::Picture`. {0, 0} is the lower left corner, {1, 1} the upper right corner.
  Vec2 pivot{0.5f, 0};
  bool mirrored = false;
  Color tint = Color::White;
  /// Saturation of a picture: 1 keeps its colours, 0 makes it grey.
  float saturation = 1;
};

/// A drawing of boxes and pictures, which is built once and can then be painted again and again. Its units
/// are those of the town's areas, where a person is 1.3 high.
class Sketch {
 public:
  using How = SketchedHow;
  static How Centered(float degrees = 0) { return {.degrees = degrees, .pivot = {0.5f, 0.5f}}; }

  void Clear() { pieces_.clear(); }
  void Box(Vec2 place, Vec2 size, const BoxStyle& style, const How& how = {});
  /// Adds a box with fully rounded ends, centred on `middle`.
  void Oval(Vec2 middle, Vec2 size, BoxStyle style);
  /// Adds an ellipse, centred on `middle`.
  void Ellipse(Vec2 middle, Vec2 size, BoxStyle style);
  /// Adds the sprite of this name, scaled to `height`. Adds nothing if there is no such sprite.
  void Picture(std::string_view name, Vec2 place, float height, const How& how = {});
  /// Adds a shadow on the ground for an object that stands at `foot`.
  void Shadow(Vec2 foot, float width);
  /// Clips everything that is added before `EndInside` to this rounded box.
  void BeginInside(Vec2 middle, Vec2 size, float radius);
  void EndInside();

  void Paint(Painter& painter) const;

 private:
  struct Piece {
    enum class Kind : uint8_t { Box, Picture, BeginInside, EndInside };
    Kind kind = Kind::Box;
    /// Converts from the coordinates of the box or picture, whose origin is its pivot, to those of the
    /// sketch.
    Affine placement;
    Area area;
    BoxStyle style;
    std::shared_ptr<const Sprite> sprite;
    Color tint = Color::White;
    float saturation = 1;
  };
  static Affine PlacementOf(Vec2 place, const How& how);

  std::vector<Piece> pieces_;
};

}  // namespace tansy

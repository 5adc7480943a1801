#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "base/Vectors.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Sprite.h"

namespace tansy {

/// "#bfe874" as a colour.
constexpr Color Hex(uint32_t rgb, float alpha = 1) {
  const auto channel = [rgb](int shift) { return static_cast<float>((rgb >> shift) & 0xFF) / 255.0f; };
  return {channel(16), channel(8), channel(0), alpha};
}

/// Draws that look the same in every run: flowers stay where they are.
class Scatter {
 public:
  explicit Scatter(uint32_t seed) : state_(seed * 2654435761u + 1013904223u) {}
  /// From 0 to just below 1.
  float Unit();
  float Between(float low, float high) { return low + (high - low) * Unit(); }
  size_t Index(size_t count) { return static_cast<size_t>(Unit() * static_cast<float>(count)); }

 private:
  uint32_t state_;
};

/// How something stands in a sketch.
struct SketchedHow {
  float degrees = 0;
  /// The point of the thing that is put down: its foot, unless it says otherwise.
  Vec2 pivot{0.5f, 0};
  bool mirrored = false;
  Color tint = Color::White;
  /// What a picture keeps of its colours.
  float saturation = 1;
};

/// What a piece of land is made of: boxes and pictures, drawn once and painted in every frame. Its
/// units are those of the town: a person is 1.2 high.
class Sketch {
 public:
  using How = SketchedHow;
  static How Middle(float degrees = 0) { return {.degrees = degrees, .pivot = {0.5f, 0.5f}}; }

  void Clear() { pieces_.clear(); }
  void Box(Vec2 place, Vec2 size, const BoxStyle& style, const How& how = {});
  /// Around its middle.
  void Oval(Vec2 middle, Vec2 size, BoxStyle style);
  /// The same, but truly round at its ends, however flat it is.
  void Ellipse(Vec2 middle, Vec2 size, BoxStyle style);
  /// The sprite of that name, this high.
  void Picture(std::string_view name, Vec2 place, float height, const How& how = {});
  /// The shadow that something casts where it meets the ground.
  void Shade(Vec2 foot, float width);
  /// What follows shows only inside this box, up to `EndInside`.
  void BeginInside(Vec2 middle, Vec2 size, float radius);
  void EndInside();

  void Paint(Painter& painter) const;

 private:
  struct Piece {
    enum class Kind : uint8_t { Box, Picture, BeginInside, EndInside };
    Kind kind = Kind::Box;
    /// From its own units, around the pivot.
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

#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/Affine.h"

namespace tansy {

/// A ray through the world, used to find what lies under a pixel.
struct Ray {
  Vec3 origin;
  Vec3 direction;
};

/// A camera without perspective that looks along its node's forward direction.
/// The camera of the interface is on the object "UICamera". The map's camera,
/// if the scene has one, shows everything else, drawn below the interface.
class Camera final : public Component {
 public:
  /// Returns the map's camera, or the interface camera if no map camera is active.
  static Ref<Camera> Main();
  /// Returns the interface camera. It is created on first use and kept until the engine quits. May be null
  /// while the engine quits.
  static Ref<Camera> Interface();

  /// Half the height of the visible area, in world units. On screens longer than 9:16, the interface camera
  /// shows more than this.
  float OrthographicSize() const { return orthographicSize_; }
  void SetOrthographicSize(float size) { orthographicSize_ = size; }
  void SetFarPlane(float distance) { farPlane_ = distance; }
  Color Background() const { return background_; }

  /// Returns the world position of a pixel. `depth` is the distance from the camera along its view direction.
  Vec3 ScreenToWorld(Vec2 point, float depth = 0) const;
  /// Returns the pixel of a world position as x and y, and its distance from the camera as z.
  Vec3 WorldToScreen(Vec3 point) const;
  /// Returns a world position as fractions of the screen's width and height in x and y, and its distance from
  /// the camera as z.
  Vec3 WorldToViewport(Vec3 point) const;
  Vec3 ViewportToWorld(Vec3 point) const;
  Ray ScreenRay(Vec2 point) const;
  /// Whether the camera looks straight at the world's x-y plane, as most cameras do.
  bool IsStraight() const;
  /// Returns the transform from the world's x-y plane to pixels. Only valid if `IsStraight` returns true.
  Affine PlaneToScreen() const;
  /// Returns the transform from a node's x-y plane to the pixels at which the camera shows it.
  Affine PlaceOf(const Node& node) const;

  HAS_MEMBERS(Camera)

 private:
  float PixelsPerWorld() const;

  float orthographicSize_ = 5;
  float farPlane_ = 1000;
  Color background_{0, 0, 0, 1};
};

}  // namespace tansy

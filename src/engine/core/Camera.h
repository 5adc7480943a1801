#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/Affine.h"

namespace tansy {

/// A ray through the world, for asking what lies under a pixel.
struct Ray {
  Vec3 origin;
  Vec3 direction;
};

/// Looks along its node's forward direction without perspective. "UICamera" sees
/// the interface; the map's camera, where a scene has one, sees everything that
/// stands under no canvas, and its picture lies underneath.
class Camera final : public Component {
 public:
  /// The map's camera once it exists, before that the interface's.
  static Ref<Camera> Main();
  /// Made when it is first asked for, and stays for the run. None while the run ends.
  static Ref<Camera> Interface();

  /// Half the height of what it sees, in world units.
  float OrthographicSize() const { return orthographicSize_; }
  void SetOrthographicSize(float size) { orthographicSize_ = size; }
  void SetFarPlane(float distance) { farPlane_ = distance; }
  Color Background() const { return background_; }

  /// `depth` counts from the camera along its view.
  Vec3 ScreenToWorld(Vec2 point, float depth = 0) const;
  /// x and y in pixels, z the depth.
  Vec3 WorldToScreen(Vec3 point) const;
  /// The same with x and y from 0 to 1.
  Vec3 WorldToViewport(Vec3 point) const;
  Vec3 ViewportToWorld(Vec3 point) const;
  Ray ScreenRay(Vec2 point) const;
  /// Most cameras look straight at the world's plane x-y.
  bool IsStraight() const;
  /// Where that plane then appears, in pixels.
  Affine PlaneToScreen() const;
  /// Where the plane x-y of a node appears, in pixels.
  Affine PlaceOf(const Node& node) const;

  HAS_MEMBERS(Camera)

 private:
  float PixelsPerWorld() const;

  float orthographicSize_ = 5;
  float farPlane_ = 1000;
  Color background_{0, 0, 0, 1};
};

}  // namespace tansy

#include "engine/core/Camera.h"

#include <algorithm>
#include <cmath>

#include "base/RunState.h"
#include "engine/core/Engine.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/Scene.h"
#include "engine/core/Screen.h"

namespace tansy {

COMPONENT(Camera)
MEMBERS_OF(Camera, orthographicSize_, farPlane_, background_)

namespace {

constexpr std::string_view InterfaceName = "UICamera";

RunState<Ref<Camera>> InterfaceCamera;

Vec2 ScreenSize() { return {Screen::Width(), Screen::Height()}; }

}  // namespace

Ref<Camera> Camera::Main() {
  // Skip all cameras with the name of the interface camera. A scene's template may contain a copy of that
  // camera, which must not be taken for the map's camera.
  const Component* first = nullptr;
  for (const Component* camera : TypeOf<Camera>().active)
    if (camera->Name() != InterfaceName &&
        (!first || Lifecycle::OrderOf(*camera) < Lifecycle::OrderOf(*first)))
      first = camera;
  return first ? Ref<Camera>(static_cast<Camera*>(const_cast<Component*>(first))) : Interface();
}

Ref<Camera> Camera::Interface() {
  if (!*InterfaceCamera && !Engine::IsQuitting()) {
    const Ref<SceneObject> object = Scene::Create(std::string(InterfaceName));
    object->Persist();
    *InterfaceCamera = object->Add<Camera>();
  }
  return *InterfaceCamera;
}

float Camera::PixelsPerWorld() const {
  // The interface always fills the screen's width, so the scale of its camera doesn't depend on the screen's
  // height. On a longer screen, the camera shows more above and below.
  if (this == InterfaceCamera->Get())
    return Screen::PixelsPerUnit() * Screen::LeastCanvasHeight / (2 * std::max(orthographicSize_, 1e-4f));
  return static_cast<float>(Screen::Height()) / (2 * std::max(orthographicSize_, 1e-4f));
}

Vec3 Camera::ScreenToWorld(Vec2 point, float depth) const {
  const Vec2 offset = (point - ScreenSize() * 0.5f) / PixelsPerWorld();
  return GetNode().Position() + GetNode().Rotation() * Vec3(offset, depth);
}

Vec3 Camera::WorldToScreen(Vec3 point) const {
  const Vec3 seen = glm::inverse(GetNode().Rotation()) * (point - GetNode().Position());
  return {Vec2(seen) * PixelsPerWorld() + ScreenSize() * 0.5f, seen.z};
}

Vec3 Camera::WorldToViewport(Vec3 point) const {
  const Vec3 screen = WorldToScreen(point);
  return {Vec2(screen) / ScreenSize(), screen.z};
}

Vec3 Camera::ViewportToWorld(Vec3 point) const { return ScreenToWorld(Vec2(point) * ScreenSize(), point.z); }

Ray Camera::ScreenRay(Vec2 point) const { return {ScreenToWorld(point), GetNode().Forward()}; }

bool Camera::IsStraight() const { return GetNode().Rotation() == Quaternion(1, 0, 0, 0); }

Affine Camera::PlaneToScreen() const {
  const float scale = PixelsPerWorld();
  return {{scale, 0}, {0, scale}, ScreenSize() * 0.5f - Vec2(GetNode().Position()) * scale};
}

Affine Camera::PlaceOf(const Node& node) const {
  // If the camera looks straight at the x-y plane, the depth of a point does not change its pixel. Two plane
  // transforms are then enough.
  if (IsStraight()) return PlaneToScreen() * node.PlaneToWorld();
  const Quaternion turn = glm::inverse(GetNode().Rotation());
  const Vec3 origin = node.Position();
  const auto seen = [&](Vec3 step) { return Vec2(turn * (node.ToWorld(step) - origin)) * PixelsPerWorld(); };
  return {seen({1, 0, 0}), seen({0, 1, 0}), Vec2(WorldToScreen(origin))};
}

bool Rect::ScreenToPlane(Vec2 screenPoint, const Camera& camera, Vec3& world) const {
  const Ray ray = camera.ScreenRay(screenPoint);
  const Vec3 facing = Forward();
  const float slope = glm::dot(ray.direction, facing);
  if (std::abs(slope) < 1e-6f) return false;
  world = ray.origin + ray.direction * (glm::dot(Position() - ray.origin, facing) / slope);
  return true;
}

bool Rect::ScreenToLocal(Vec2 screenPoint, const Camera& camera, Vec2& local) const {
  Vec3 world;
  if (!ScreenToPlane(screenPoint, camera, world)) return false;
  local = Vec2(ToLocal(world));
  return true;
}

}  // namespace tansy

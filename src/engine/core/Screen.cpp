#include "engine/core/Screen.h"

#include <algorithm>
#include <utility>

#include "base/RunState.h"
#include "engine/core/Camera.h"
#include "engine/core/Engine.h"

namespace tansy {

namespace {

/// Greatest height of the view, relative to a width of 9.
constexpr int LongestShape = 22;

struct View {
  int coveredAbove = 0, coveredBelow = 0;
  Screen::Size size = Screen::Fit(Engine::Options().width, Engine::Options().height);
  Multicast<> resized;
};

RunState<View> Shown;

}  // namespace

/// The width is a multiple of 9 pixels. A wide window whose height is a
/// multiple of 16 then gets a view of exactly 9:16, which looks the same at
/// any scale. In other windows the view is taller and fills their height.
Screen::Size Screen::Fit(int width, int height) {
  const int steps = std::max(1, std::min(width / 9, height / 16));
  return {steps * 9, std::clamp(height, steps * 16, steps * LongestShape)};
}

int Screen::Width() { return Shown->size.width; }
int Screen::Height() { return Shown->size.height; }
Multicast<>& Screen::Resized() { return Shown->resized; }
void Screen::SetSize(int width, int height) {
  const Size before = std::exchange(Shown->size, Fit(width, height));
  if (Shown->size != before) Shown->resized.Raise();
}
void Screen::SetCovered(int above, int below) {
  Shown->coveredAbove = above;
  Shown->coveredBelow = below;
}
Area Screen::SafeArea() {
  const int height = Height() - Shown->coveredAbove - Shown->coveredBelow;
  return {0, static_cast<float>(Shown->coveredBelow), static_cast<float>(Width()),
          static_cast<float>(height)};
}

Vec3 Screen::ToCanvasPlane(Vec2 pixel) { return Vec3(Vec2(Camera::Interface()->ScreenToWorld(pixel)), 0); }

}  // namespace tansy

#include "engine/core/Screen.h"

#include <algorithm>
#include <utility>

#include "base/RunState.h"
#include "engine/core/Camera.h"
#include "engine/core/Engine.h"

namespace tansy {

namespace {

/// The greatest height of the view for a width of 9. On even longer screens, the view does not fill the whole
/// height.
constexpr int LongestShape = 22;

struct View {
  int coveredAbove = 0, coveredBelow = 0;
  Screen::Size size = Screen::Fit(Engine::Options().width, Engine::Options().height);
  Multicast<> resized;
};

RunState<View> Shown;

}  // namespace

/// Rounds the view's width down to a multiple of 9 pixels. In a wide window whose height is a multiple of 16,
/// the view is then exactly 9:16 and looks the same at any scale. In other windows it is taller, up to 9:22.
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

#include "engine/core/Screen.h"

#include <algorithm>

#include "base/RunState.h"
#include "engine/core/Camera.h"
#include "engine/core/Engine.h"

namespace tansy {

namespace {

/// The view's size in steps of 9 by 16 pixels, so that its shape is always exact:
/// the same picture then comes out of every window, only larger or smaller.
struct View {
  int coveredAbove = 0, coveredBelow = 0;
  int steps = Fit(Engine::Options().width, Engine::Options().height);
  static int Fit(int width, int height) { return std::max(1, std::min(width / 9, height / 16)); }
};

RunState<View> State;

}  // namespace

int Screen::Width() { return State->steps * 9; }
int Screen::Height() { return State->steps * 16; }
void Screen::SetSize(int width, int height) { State->steps = View::Fit(width, height); }
void Screen::SetCovered(int above, int below) {
  State->coveredAbove = above;
  State->coveredBelow = below;
}
Area Screen::SafeArea() {
  const int height = Height() - State->coveredAbove - State->coveredBelow;
  return {0, static_cast<float>(State->coveredBelow), static_cast<float>(Width()), static_cast<float>(height)};
}

Vec3 Screen::ToCanvasPlane(Vec2 pixel) { return Vec3(Vec2(Camera::Interface()->ScreenToWorld(pixel)), 0); }

}  // namespace tansy

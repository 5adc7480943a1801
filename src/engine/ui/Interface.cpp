#include "engine/ui/Interface.h"

#include <utility>

#include "base/Background.h"
#include "base/RunState.h"
#include "engine/core/Engine.h"
#include "engine/core/Screen.h"
#include "engine/graphics/Painter.h"
#include "engine/ui/DrawList.h"

namespace tansy {

namespace {

/// While the town moves, each frame has to be painted whole. Larger pictures then have only
/// this many columns, until it has stood still for some frames.
constexpr int MostMovingColumns = 720;
constexpr int FramesToRest = 6;

struct InterfaceState {
  DrawList list, touched;
  Painter painter;
  Affine town;
  int restedFrames = FramesToRest;
};

RunState<InterfaceState> State;

void Paint(Painter& painter, const Shot& shot) {
  // A picture that is kept has everything on it, also what frames don't wait for.
  if (shot.isForGood && Engine::Options().window) Background::Finish();
  const Ref<Camera> camera = shot.only ? shot.only : Camera::Main();
  painter.Begin(shot.width, shot.height, camera ? camera->Background() : Color::Black);
  State->list.Collect(shot);
  State->list.Paint(painter);
  painter.Finish();
}

Shot NextShot() {
  InterfaceState& state = *State;
  const Ref<Camera> camera = Camera::Main();
  const Affine town = camera ? camera->PlaneToScreen() : Affine();
  state.restedFrames = std::exchange(state.town, town) == town ? state.restedFrames + 1 : 0;
  const int width = Screen::Width();
  if (width <= MostMovingColumns || state.restedFrames >= FramesToRest) return {};
  return {.width = MostMovingColumns, .height = Screen::Height() * MostMovingColumns / width};
}

}  // namespace

void Interface::Draw() { Paint(State->painter, NextShot()); }

std::vector<Ref<Graphic>> Interface::HitsAt(Vec2 pixel) {
  // A list of its own: that of the frames goes by how the one before was seen.
  State->touched.Collect({.isForGood = true});
  return State->touched.HitsAt(pixel);
}

Painter& Interface::Picture() { return State->painter; }

std::shared_ptr<Texture> Interface::Capture() {
  Paint(State->painter, {.isForGood = true});
  return State->painter.Capture();
}

std::shared_ptr<Texture> Interface::Capture(Ref<Camera> camera, int width, int height) {
  Painter painter;
  Paint(painter, {.only = camera, .width = width, .height = height, .isForGood = true});
  return painter.Capture();
}

}  // namespace tansy

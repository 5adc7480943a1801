#include "engine/ui/Interface.h"

#include <utility>

#include "base/Background.h"
#include "base/RunState.h"
#include "engine/core/Engine.h"
#include "engine/core/Screen.h"
#include "engine/graphics/Painter.h"
#include "engine/input/Pointer.h"
#include "engine/ui/DrawList.h"

namespace tansy {

namespace {

/// While the town moves, each frame has to be painted whole. Larger pictures then have only so
/// many columns, until it has stood still for some frames: few under a finger, which wants an
/// answer at once, and more where a scene's camera flies and somebody watches.
constexpr int MostDraggedColumns = 720, MostFlownColumns = 1080;
constexpr int FramesToRest = 6;

struct InterfaceState {
  DrawList list, touched;
  Painter painter;
  Affine town;
  int restedFrames = FramesToRest;
  /// It still glides when the finger has let go.
  bool isDragged = false;
};

RunState<InterfaceState> State;

void Paint(Painter& painter, const Shot& shot) {
  // A picture that is kept has everything on it, also what frames don't wait for.
  if (shot.isForGood && Engine::Options().window) Background::Finish();
  const Ref<Camera> camera = shot.only ? shot.only : Camera::Main();
  painter.Begin(shot.width, shot.height, camera ? camera->Background() : Color::Black);
  if (shot.isHurried) painter.Hurry();
  State->list.Collect(shot);
  State->list.Paint(painter);
  painter.Finish();
}

Shot NextShot() {
  InterfaceState& state = *State;
  const Ref<Camera> camera = Camera::Main();
  const Affine town = camera ? camera->PlaneToScreen() : Affine();
  const bool moves = std::exchange(state.town, town) != town;
  state.restedFrames = moves ? 0 : state.restedFrames + 1;
  const bool isResting = state.restedFrames >= FramesToRest;
  state.isDragged = !isResting && (state.isDragged || (moves && Pointer::IsDown()));
  const int width = Screen::Width(), most = state.isDragged ? MostDraggedColumns : MostFlownColumns;
  if (width <= most || isResting) return {};
  return {.width = most, .height = Screen::Height() * most / width, .isHurried = state.isDragged};
}

}  // namespace

void Interface::Draw() { Paint(State->painter, NextShot()); }

std::vector<Ref<Graphic>> Interface::HitsAt(Vec2 pixel) {
  // A list of its own: that of the frames goes by how the one before was seen.
  State->touched.Collect({.isForGood = true});
  return State->touched.HitsAt(pixel);
}

std::vector<Ref<Graphic>> Interface::Shown() {
  State->touched.Collect({.isForGood = true});
  return State->touched.Graphics();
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

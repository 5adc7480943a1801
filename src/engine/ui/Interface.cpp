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

/// While the town is zoomed, all its pictures have to be stretched in each frame. To save time, frames then
/// have at most this many columns of pixels, until the town has stood still for `FramesToRest` frames. A
/// player's zoom has to follow the fingers quickly, so it gets fewer columns than the camera of a cut scene.
/// A town that only moves keeps all columns: its pictures fit them, and would have to be stretched to fit
/// fewer.
constexpr int MostPinchedColumns = 720, MostFlownColumns = 1080;
constexpr int FramesToRest = 6;

struct InterfaceState {
  DrawList list, touched;
  Painter painter;
  Affine town;
  int restedFrames = FramesToRest;
  /// Whether the town has been zoomed since it last stood still.
  bool isZoomed = false;
  /// Whether the player has zoomed it.
  bool isPinched = false;
};

RunState<InterfaceState> State;

void Paint(Painter& painter, const Shot& shot) {
  // A picture that is kept, such as a screenshot, must be complete. So finish the background work first, such
  // as unpacking images. Normal frames don't wait for it.
  if (shot.isForGood && Engine::Options().window) Background::WaitForAll();
  const Ref<Camera> camera = shot.only ? shot.only : Camera::Main();
  painter.Begin(shot.width, shot.height, camera ? camera->Background() : Color::Black);
  if (shot.isHurried) painter.PreferSpeed();
  State->list.Collect(shot);
  State->list.Paint(painter);
  painter.Finish();
}

Shot NextShot() {
  InterfaceState& state = *State;
  const Ref<Camera> camera = Camera::Main();
  const Affine town = camera ? camera->PlaneToScreen() : Affine();
  const Affine before = std::exchange(state.town, town);
  const bool zooms = before.right != town.right || before.up != town.up;
  state.restedFrames = before != town ? 0 : state.restedFrames + 1;
  const bool isResting = state.restedFrames >= FramesToRest;
  state.isZoomed = !isResting && (state.isZoomed || zooms);
  state.isPinched = !isResting && (state.isPinched || (zooms && Pointer::IsDown()));
  const int width = Screen::Width(), most = state.isPinched ? MostPinchedColumns : MostFlownColumns;
  if (width <= most || !state.isZoomed) return {};
  return {.width = most, .height = Screen::Height() * most / width, .isHurried = state.isPinched};
}

}  // namespace

void Interface::Draw() { Paint(State->painter, NextShot()); }

std::vector<Ref<Graphic>> Interface::HitsAt(Vec2 pixel) {
  // With `isForGood`, `touched` also contains the graphics inside each PaintedOnce. `list`, which is used for
  // painting, may contain only its finished picture instead.
  State->touched.Collect({.isForGood = true});
  return State->touched.HitsAt(pixel);
}

std::vector<Ref<Graphic>> Interface::VisibleGraphics() {
  State->touched.Collect({.isForGood = true});
  return State->touched.Graphics();
}

Painter& Interface::FramePainter() { return State->painter; }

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

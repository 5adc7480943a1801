#include "engine/ui/Interface.h"

#include "base/Background.h"
#include "base/RunState.h"
#include "engine/core/Engine.h"
#include "engine/core/Screen.h"
#include "engine/graphics/Painter.h"
#include "engine/ui/DrawList.h"

namespace tansy {

namespace {

struct InterfaceState {
  DrawList list;
  Painter painter;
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

}  // namespace

void Interface::Draw() {
  if (Engine::Options().window) Paint(State->painter, {});
}

std::vector<Ref<Graphic>> Interface::HitsAt(Vec2 pixel) {
  State->list.Collect();
  return State->list.HitsAt(pixel);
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

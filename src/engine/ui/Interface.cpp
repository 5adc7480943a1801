#include "engine/ui/Interface.h"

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

/// What all cameras see, or only one of them.
void Paint(Ref<Camera> only = nullptr) {
  InterfaceState& state = *State;
  const Ref<Camera> camera = only ? only : Camera::Main();
  state.painter.Begin(Screen::Width(), Screen::Height(), camera ? camera->Background() : Color::Black);
  state.list.Collect(only);
  state.list.Paint(state.painter);
  state.painter.Finish();
}

}  // namespace

void Interface::Draw() {
  if (Engine::Options().window) Paint();
}

std::vector<Ref<Graphic>> Interface::HitsAt(Vec2 pixel) {
  State->list.Collect();
  return State->list.HitsAt(pixel);
}

Painter& Interface::Picture() { return State->painter; }

std::shared_ptr<Texture> Interface::Capture() {
  Paint();
  return State->painter.Capture();
}

std::shared_ptr<Texture> Interface::Capture(Ref<Camera> camera) {
  Paint(camera);
  return State->painter.Capture();
}

}  // namespace tansy

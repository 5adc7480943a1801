#include "engine/input/Input.h"

namespace tansy {
void Input::Press(int, Vec2) {}
void Input::Move(int, Vec2) {}
void Input::Release(int, Vec2) {}
void Input::Dispatch() {}
}  // namespace tansy

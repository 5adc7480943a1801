#pragma once

#include <string>

#include "base/Vectors.h"

namespace tansy {

/// Takes what the window, a play script or a test reports, and tells the scene
/// at the start of the next frame. Positions are pixels of the screen, y up.
class Input {
 public:
  static void Press(int finger, Vec2 pixel);
  static void Move(int finger, Vec2 pixel);
  static void Release(int finger, Vec2 pixel);
  static void Cancel(int finger);
  static void Wheel(Vec2 pixel, float notches);
  static void Back();
  /// Keys reach game code only while developer keys are switched on.
  static void Key(std::string name, bool down);
  static void AllowDeveloperKeys(bool on);
  static bool KeyWentDown(const std::string& name);

  /// The engine's input pass.
  static void Dispatch();
};

}  // namespace tansy

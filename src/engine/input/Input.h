#pragma once

#include <string>

#include "base/Delegate.h"
#include "base/Vectors.h"

namespace tansy {

/// Takes what the window, a play script or a test reports, and tells the scene
/// at the start of the next frame. Positions are pixels of the screen, y up. A
/// touch begins in one frame and ends in a later one, however quick it was.
class Input {
 public:
  static void Press(int finger, Vec2 pixel);
  /// Of a finger that is not down: where the mouse hovers.
  static void Move(int finger, Vec2 pixel);
  static void Release(int finger, Vec2 pixel);
  /// The device took the touch away: it taps nothing.
  static void Cancel(int finger);
  static void Wheel(Vec2 pixel, float notches);
  static void Back();

  /// What was typed, for the text input that has the focus: "\b" takes back one
  /// character, "\n" ends the input.
  static void Type(const std::string& text);
  /// In this frame.
  static const std::string& Typed();
  /// Sets what an input method is composing, such as a Korean syllable: the text input that has the focus
  /// shows it, but only typed text becomes part of its text.
  static void Compose(std::string text);
  static const std::string& Composed();

  /// Keys reach game code only while developer keys are switched on.
  static void Key(std::string name, bool down);
  static void AllowDeveloperKeys(bool on);
  static bool KeyWentDown(const std::string& name);
  static bool KeyWentUp(const std::string& name);

  /// Runs in place of the plain walk over the frame's touches, as long as its owner
  /// lives: hands those to PointerEvents::Follow that the scene shall hear of. None
  /// goes back to the plain walk.
  static void SetTouchPass(Delegate<> pass);
  /// The engine's input pass.
  static void Dispatch();
};

}  // namespace tansy

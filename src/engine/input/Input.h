#pragma once

#include <string>

#include "base/Delegate.h"
#include "base/Vectors.h"

namespace tansy {

/// Collects the touches, keys and typed text that come from the window, a play script or a test. Passes them
/// to the scene at the start of the next frame. Positions are in pixels of the screen, with y pointing up. A
/// touch always begins in one frame and ends in a later one, however short it was.
class Input {
 public:
  static void Press(int finger, Vec2 pixel);
  /// Reports where the finger is now. If it is not down, this is where the mouse hovers.
  static void Move(int finger, Vec2 pixel);
  static void Release(int finger, Vec2 pixel);
  /// Ends a touch that the device has cancelled. It doesn't count as a tap.
  static void Cancel(int finger);
  static void TurnWheel(Vec2 pixel, float notches);
  static void PressBack();

  /// Sends typed text to the text input that has the focus. "\b" deletes the last character. "\n" acts like
  /// the Enter key: it confirms the text and removes the focus.
  static void Type(const std::string& text);
  /// Returns the text that was typed since the previous frame.
  static const std::string& Typed();
  /// Sets the text that an input method is composing, such as a Korean syllable. The text input with the
  /// focus shows it, but only typed text becomes part of its value.
  static void Compose(std::string text);
  static const std::string& Composed();

  /// Reports a key. Game code sees keys only while developer keys are allowed.
  static void ReportKey(std::string name, bool down);
  /// Allows game code to see keys. Off by default; the option --developer-keys
  /// turns it on.
  static void AllowDeveloperKeys(bool on);
  static bool KeyWentDown(const std::string& name);
  static bool KeyWentUp(const std::string& name);

  /// Calls `pass` once per frame in place of the engine's own handling of touches, for as long as the owner
  /// of `pass` lives. `pass` has to call PointerEvents::ProcessTouch for each touch that the scene should
  /// receive. An empty delegate restores the engine's handling. Unused by this game.
  static void SetTouchPass(Delegate<> pass);
  /// Passes the collected input to the scene. Called by the engine at the start of each frame.
  static void Dispatch();
};

}  // namespace tansy

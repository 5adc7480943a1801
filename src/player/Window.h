#pragma once

#include <memory>

namespace tansy {

/// The window on a desktop. Shows the frames that the engine has painted, and passes mouse, touch, wheel and
/// key events to the engine. Frames are always in portrait format. The space around them is filled with the
/// blurred colours of their edges. While Ctrl is held, a click also presses a second finger at the same
/// distance on the other side of the picture's centre, so that gestures with two fingers work with a mouse.
class Window {
 public:
  Window();
  ~Window();

  /// Handles the events since the last frame. Returns false once the window is closed.
  bool HandleEvents();
  /// Shows the last frame that the engine painted.
  void Show();
  /// Waits for this number of seconds, or until there is an event to handle.
  void WaitForEvents(double seconds);
  /// Whether every second frame can be skipped: for some seconds, the player did nothing, and no frame
  /// changed more than half of the picture. People, animals and water usually change less.
  bool IsCalm() const;
  /// Returns the refresh rate of the screen in Hz if `Show` waits for the screen to refresh; otherwise 0.
  int RefreshRate() const;

 private:
  struct Work;
  std::unique_ptr<Work> work_;
};

}  // namespace tansy

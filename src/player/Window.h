#pragma once

#include <memory>

namespace tansy {

/// The window on a desktop: shows the painted frames, 9 wide and 16 high, which go
/// on beside them as blurred colours, and passes mouse, touch, wheel and keys on to the engine.
/// With Ctrl held, a second finger mirrors the mouse around the middle.
class Window {
 public:
  Window();
  ~Window();

  /// Handles what happened since the last frame. False once the window was closed.
  bool Listen();
  /// Shows the frame that the engine painted last.
  void Show();
  /// Returns after this time, or as soon as there is something to handle.
  void Rest(double seconds);
  /// Whether half the frames look the same: for some seconds the player did nothing, and only small parts of
  /// the picture have changed, such as people, animals and water.
  bool IsCalm() const;
  /// Pictures a second that the screen takes, when Show waits for it; else 0.
  int RefreshRate() const;

 private:
  struct Work;
  std::unique_ptr<Work> work_;
};

}  // namespace tansy

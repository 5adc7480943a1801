#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Delegate.h"

namespace tansy {

struct EngineOptions {
  /// Path of the folder with the files that ship with the game.
  std::string contentFolder;
  /// Path of the folder in which the game saves its files.
  std::string persistentFolder;
  /// Whether the game has a window. Without one there is no sound, and a frame is drawn only on request.
  bool window = false;
  /// Whether the clock is simulated, so that it advances only in Engine::Step.
  bool simulated = true;
  /// The time at which a simulated clock starts, in seconds of Unix time.
  int64_t startSecond = 1'735'689'600;
  int zoneMinutes = 0;
  /// The seed of Random. 0 uses a random seed.
  uint64_t seed = 1;
  int width = 540;
  int height = 960;
};

/// The frame loop. A game session begins with Start, calls Step for each frame, and ends with Quit. Only one
/// session exists at a time; after Quit another one can start in the same process.
class Engine {
 public:
  static void Start(const EngineOptions& options);
  static const EngineOptions& Options();

  /// Runs one frame in this order: web responses, posted calls and due After calls; input; fixed steps;
  /// OnFrame; tweens; routines and delayed calls; animations; OnLateFrame; layout and drawing; end-of-frame
  /// waits; disposal of destroyed objects; saving. `seconds` has no upper limit: after a long frame, all
  /// missed fixed steps run.
  static void Step(float seconds);

  /// Stops the game while the app is in the background: Step does nothing until Resume. Calls
  /// `OnAppPause(true)` on all active components.
  static void Pause();
  /// Continues after Pause. Calls `OnAppPause(false)` on all active components.
  static void Resume();
  /// Called when the window gets or loses the focus. Calls `OnAppFocus` on all active components.
  static void SetFocused(bool focused);
  static bool IsPaused();

  /// Asks the program to quit after this frame.
  static void RequestQuit();
  static bool QuitRequested();
  /// Ends the session: calls OnAppQuit on all active components, saves, then disposes all objects. If called
  /// during a frame, only requests the quit.
  static void Quit();
  /// Whether the session is ending or has ended. True from the first OnAppQuit until the next session starts.
  static bool IsQuitting();

  /// Queues `call` for the start of the next frame. Queued calls run in the order of posting. The messages of
  /// the phone's service SDK reach the game this way.
  static void Post(std::function<void()> call);
  /// Raised when changed data has to be saved: at the end of each frame, and when the engine pauses or quits.
  static Multicast<>& WriteDown();
};

/// Calls `call` after this many milliseconds of real time. No object owns the call, so only the engine's quit
/// cancels it. Calls with equal deadlines run in the order of scheduling.
void After(double milliseconds, std::function<void()> call);

}  // namespace tansy

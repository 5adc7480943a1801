#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Delegate.h"

namespace tansy {

struct EngineOptions {
  /// The folder that ships with the game, and the folder that the game writes to.
  std::string contentFolder;
  std::string persistentFolder;
  /// Without a window there is no sound, and a frame is drawn only on request.
  bool window = false;
  /// A simulated clock advances only in Engine::Step. It starts at `startSecond`, in seconds of Unix time.
  bool simulated = true;
  int64_t startSecond = 1'735'689'600;
  int zoneMinutes = 0;
  /// The seed of Random. 0 uses a random seed.
  uint64_t seed = 1;
  int width = 540;
  int height = 960;
};

/// The frame loop. One run at a time: Start, Step for each frame, Quit. After
/// Quit another run can start in the same process.
class Engine {
 public:
  static void Start(const EngineOptions& options);
  static const EngineOptions& Options();

  /// Runs one frame in this order: posted calls and due After calls; input; fixed steps;
  /// OnFrame; tweens; routines and delayed calls; animations; OnLateFrame; layout and drawing;
  /// end-of-frame waits; disposal of destroyed objects; saving. `seconds` is never clamped.
  static void Step(float seconds);

  /// Notify all active components. While the engine is paused, Step does nothing.
  static void Pause();
  static void Resume();
  static void Focus(bool focused);
  static bool IsPaused();

  /// Asks the program to quit after this frame.
  static void RequestQuit();
  static bool QuitRequested();
  /// Ends the run: calls OnAppQuit on all active components, saves, then disposes
  /// all objects. Called from inside a frame, it only requests the quit.
  static void Quit();
  /// Whether the run is ending or has ended. True from the first OnAppQuit until the next run starts.
  static bool IsQuitting();

  /// Queues a call for the start of a later frame. Calls run in the order of
  /// posting. Responses from the device and the web reach the game this way.
  static void Post(std::function<void()> call);
  /// Raised at the end of each frame, when the engine pauses and when
  /// it quits. Listeners save what has changed.
  static Multicast<>& WriteDown();
};

/// Calls `call` after this many milliseconds of real time. No object owns the call, so that only
/// the end of the run cancels it. Calls with equal deadlines run in the order of scheduling.
void After(double milliseconds, std::function<void()> call);

}  // namespace tansy

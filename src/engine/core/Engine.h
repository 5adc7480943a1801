#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/Delegate.h"

namespace tansy {

struct EngineOptions {
  /// What ships with the game, and where the game may write.
  std::string contentFolder;
  std::string persistentFolder;
  /// Without a window nothing is heard, and pictures are made when asked for.
  bool window = false;
  /// A simulated clock advances by Step alone and starts at this Unix second.
  bool simulated = true;
  int64_t startSecond = 1'735'689'600;
  int zoneMinutes = 0;
  /// 0 draws a seed.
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

  /// One frame, in this order: answers from outside and due After calls; input;
  /// fixed steps; OnFrame; tweens; routines and delayed calls; animations;
  /// OnLateFrame; layout and drawing; end-of-frame waits; real destruction;
  /// what is kept is written down. `seconds` is never clamped.
  static void Step(float seconds);

  /// Tell all active components. While paused, Step does nothing.
  static void Pause();
  static void Resume();
  static void Focus(bool focused);
  static bool IsPaused();

  /// Asks the program to quit after this frame.
  static void RequestQuit();
  static bool QuitRequested();
  /// OnAppQuit everywhere, then what is kept is written down, then everything is disposed.
  /// From inside a frame it is only requested.
  static void Quit();
  /// True from the first OnAppQuit on, until the next run starts.
  static bool IsQuitting();

  /// Calls at the start of a later frame, in order of posting: how answers from
  /// outside reach the game.
  static void Post(std::function<void()> call);
  /// Raised at the end of each frame, after pausing and after quitting: stores write now.
  static Multicast<>& WriteDown();
};

/// Calls after this many milliseconds of real time, tied to no object; equal
/// deadlines come in order of scheduling.
void After(double milliseconds, std::function<void()> call);

}  // namespace tansy

#pragma once

#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy {

/// Counts how long the game is open in the foreground. Only one timer exists at a time; a second one destroys
/// itself. Unused by this game.
class Timmer : public Component {
 public:
  static constexpr float GET_SERVER_TIME_INTERNAL = 30;

  static Ref<Timmer> instance() { return state_->instance; }
  /// Seconds in the foreground since the timer was created, multiplied by the time scale.
  static float gameForegroundTime() { return state_->gameForegroundTime; }
  // Seconds since 1970, in UTC and in local time.
  static double localTimeStamp() { return state_->localTimeStamp; }
  static double localTimeStampLocal() { return state_->localTimeStampLocal; }

  void OnCreate() override;
  void OnFrame() override;
  void OnAppPause(bool paused) override;

 private:
  struct State {
    Ref<Timmer> instance;
    float gameForegroundTime = 0;
    double localTimeStamp = 0;
    double localTimeStampLocal = 0;
  };
  static void ReadClocks();

  bool _firstFrameAfterPause = false;

  static inline RunState<State> state_;
};

}  // namespace tansy

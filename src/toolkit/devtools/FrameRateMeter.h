#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Measures the frame rate. `CurrFPS` is the rate of the last frame. The functions with `Cache` in their
/// names cover the recent frames. Those with `Event` belong to a recording, which has a name and also counts
/// slow frames. Unused by this game.
class FrameRateMeter : public Component {
 public:
  float CurrFPS() const { return _currFPS; }
  float CacheAverageFPS() const { return _cacheAverageFPS; }
  float CacheMinFPS() const { return _cacheMinFPS; }
  float CacheMaxFPS() const { return _cacheMaxFPS; }
  float EventTimeCount() const { return _eventTimeCount; }
  uint64_t EventFrameCount() const { return _eventFrameCount; }
  uint64_t EventWarnFPSCount() const { return _eventWarnFPSCount; }
  uint64_t EventErrorFPSCount() const { return _eventErrorFPSCount; }

  /// Starts a recording. If another recording is running, it is ended first.
  void StartEventRecord(const std::string& eventType);
  void EndEventRecord();
  bool IsEventRecord() const { return !_eventType.empty(); }
  /// Returns the average frame rate of the current recording, or 0 if nothing is being recorded.
  float EventAverageFPS() const;

  void OnFrame() override;

  HAS_MEMBERS(FrameRateMeter)

 protected:
  /// Called when a recording has ended, before its values are cleared.
  virtual void OnRecordFinished(const std::string& /*eventType*/) {}

 private:
  void Remember();

  /// The number of recent frames from which the average, lowest and highest frame rate are calculated. If it
  /// is 0, they are not calculated.
  int32_t _cacheFPSCount = 60;
  /// Frames below this rate are counted in `_eventWarnFPSCount` during a recording.
  float _warnFPSLine = 33.333332f;
  /// Frames below this rate are counted in `_eventErrorFPSCount` during a recording.
  float _errorFPSLine = 1;

  float _currFPS = 0;
  int32_t _cacheIndex = 0;
  std::vector<float> _cacheFPS;
  float _cacheAverageFPS = 0;
  float _cacheMinFPS = std::numeric_limits<float>::max();
  float _cacheMaxFPS = 0;

  std::string _eventType;
  float _eventTimeCount = 0;
  uint64_t _eventFrameCount = 0;
  uint64_t _eventWarnFPSCount = 0;
  uint64_t _eventErrorFPSCount = 0;
};

/// A meter of which only one instance exists at a time. It survives a change of
/// scene, and a second instance destroys its own object. Unused by this game.
template <class Own>
class OneFrameRateMeter : public FrameRateMeter {
 public:
  /// Returns the meter; null if no scene had one.
  static Ref<Own> Instance() { return *_instance; }

  void OnCreate() override {
    if (*_instance) {
      Object().Destroy();
      return;
    }
    *_instance = static_cast<Own*>(this);
    Object().Persist();
  }

 private:
  static inline RunState<Ref<Own>> _instance;
};

}  // namespace tansy

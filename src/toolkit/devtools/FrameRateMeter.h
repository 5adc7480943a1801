#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Measures how many frames a second has: the last one, the recent ones, and those of
/// a named recording, in which slow frames are counted.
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

  /// Ends a recording that runs.
  void StartEventRecord(const std::string& eventType);
  void EndEventRecord();
  bool IsEventRecord() const { return !_eventType.empty(); }
  /// 0 while nothing is recorded.
  float EventAverageFPS() const;

  void OnFrame() override;

  HAS_MEMBERS(FrameRateMeter)

 protected:
  /// Before the figures of the recording are cleared.
  virtual void OnRecordFinished(const std::string& /*eventType*/) {}

 private:
  void Remember();

  /// How many recent frames are looked at; 0 looks at none.
  int32_t _cacheFPSCount = 60;
  /// Recorded frames below these rates are counted.
  float _warnFPSLine = 33.333332f;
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

/// A meter of which one lives at a time, from scene to scene: a second one destroys
/// its object.
template <class Own>
class OneFrameRateMeter : public FrameRateMeter {
 public:
  /// None where no scene held one.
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

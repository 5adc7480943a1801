#include "toolkit/devtools/FrameRateMeter.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "engine/core/Clock.h"

namespace tansy {

MEMBERS_OF(FrameRateMeter, _cacheFPSCount, _warnFPSLine, _errorFPSLine)

void FrameRateMeter::OnFrame() {
  const float seconds = Clock::Dt();
  // While game time is paused, there is no frame rate to measure.
  if (seconds <= 0) return;
  _currFPS = 1 / seconds;
  if (_cacheFPSCount > 0) Remember();
  if (!IsEventRecord()) return;
  ++_eventFrameCount;
  _eventTimeCount += seconds;
  if (_currFPS < _warnFPSLine) ++_eventWarnFPSCount;
  if (_currFPS < _errorFPSLine) ++_eventErrorFPSCount;
}

void FrameRateMeter::Remember() {
  const auto place = static_cast<size_t>(_cacheIndex);
  if (place < _cacheFPS.size())
    _cacheFPS[place] = _currFPS;
  else
    _cacheFPS.push_back(_currFPS);
  _cacheIndex = (_cacheIndex + 1) % _cacheFPSCount;
  _cacheAverageFPS =
      std::accumulate(_cacheFPS.begin(), _cacheFPS.end(), 0.0f) / static_cast<float>(_cacheFPS.size());
  _cacheMinFPS = *std::min_element(_cacheFPS.begin(), _cacheFPS.end());
  _cacheMaxFPS = *std::max_element(_cacheFPS.begin(), _cacheFPS.end());
}

void FrameRateMeter::StartEventRecord(const std::string& eventType) {
  EndEventRecord();
  _eventType = eventType;
}

void FrameRateMeter::EndEventRecord() {
  if (!IsEventRecord()) return;
  // The recording's name is cleared before the callback is called, because the callback may start the next
  // recording.
  OnRecordFinished(std::exchange(_eventType, {}));
  _eventTimeCount = 0;
  _eventFrameCount = _eventWarnFPSCount = _eventErrorFPSCount = 0;
}

float FrameRateMeter::EventAverageFPS() const {
  return _eventTimeCount > 0 ? static_cast<float>(_eventFrameCount) / _eventTimeCount : 0;
}

}  // namespace tansy

/*
 * Counts frames and, once more than `UpdateInterval` seconds of real time have passed, shows their
 * average rate and the used memory.
 */
#include "toolkit/components/TamsinCheatBtn.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Numbers.h"
#include "engine/core/Clock.h"
#include "engine/core/Hardware.h"

namespace tansy {

COMPONENT(TamsinCheatBtn)
MEMBERS_OF(TamsinCheatBtn, _fpsText, _memText, UpdateInterval)

void TamsinCheatBtn::OnBegin() {
  _fLastInterval = Clock::RealTime();
  _iFrames = 0;
  for (size_t i = 0; i < _fpsStrs.size(); ++i) _fpsStrs[i] = Format("FPS:{0}", i);
  for (size_t i = 0; i < _memStrs.size(); ++i) _memStrs[i] = Format("MEM:{0}", i);
}

void TamsinCheatBtn::OnFrame() {
  ++_iFrames;
  const double passed = Clock::RealTime() - _fLastInterval;
  // The second condition prevents a division by zero if `UpdateInterval` is 0 or negative.
  if (passed <= UpdateInterval || passed <= 0) return;
  // 18 frames in 0.6 seconds give 30. The limit of 60 keeps the index inside `_fpsStrs`.
  const auto rate = static_cast<size_t>(std::min(RoundToInt(_iFrames / passed), 60));
  _iFrames = 0;
  _fLastInterval = Clock::RealTime();
  if (_fpsText) _fpsText->SetText(_fpsStrs[rate]);
  // Shifting by 20 bits turns bytes into units of 1,048,576 bytes.
  const auto memory = static_cast<size_t>(Hardware::UsedMemoryBytes() >> 20);
  if (_memText) _memText->SetText(memory < _memStrs.size() ? _memStrs[memory] : Format("Mem:{0}", memory));
}

}  // namespace tansy

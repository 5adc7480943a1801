#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/ui/Text.h"

namespace tansy {

/// Shows the average frame rate of the last frames as a number with two digits. Measured in real time,
/// whatever the speed of the game time is. Unused by this game.
class FpsTool : public Component {
 public:
  static const std::array<std::string, 100> stringsFrom00To99;

  int32_t AverageFPS = 0;
  int32_t HighestFPS = 0;
  int32_t LowestFPS = 0;

  /// The number of recent frames in the average. At the start, frames that haven't been shown yet count as 0.
  int32_t frameRange = 60;
  Ref<Text> disPlayLabel;

  void OnFrame() override;

  HAS_MEMBERS(FpsTool)

 private:
  std::vector<int32_t> fpsBuffer;
  int32_t fpsBufferIndex = 0;
};

}  // namespace tansy

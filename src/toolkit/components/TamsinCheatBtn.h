#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "engine/ui/Text.h"

namespace tansy {

/// Shows the frame rate and the memory that the game uses. Unused by this game.
class TamsinCheatBtn : public Component {
 public:
  /// Seconds of real time between two updates of the shown values.
  float UpdateInterval = 0.5f;

  void OnBegin() override;
  void OnFrame() override;

  HAS_MEMBERS(TamsinCheatBtn)

 private:
  /// The texts that are shown for frame rates up to 60. They are created only once, to save time.
  std::array<std::string, 61> _fpsStrs;
  /// The texts that are shown for up to 511 MB of memory. They are created only once, to save time.
  std::array<std::string, 512> _memStrs;
  Ref<Text> _fpsText;
  Ref<Text> _memText;
  double _fLastInterval = 0;
  int32_t _iFrames = 0;
};

}  // namespace tansy

#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "engine/ui/Text.h"

namespace tansy {

/// Shows the frame rate and the memory that the game takes up. No template of this game has one.
class TamsinCheatBtn : public Component {
 public:
  /// Seconds of real time.
  float UpdateInterval = 0.5f;

  void OnBegin() override;
  void OnFrame() override;

  HAS_MEMBERS(TamsinCheatBtn)

 private:
  /// Made once, so that showing the usual numbers makes no texts.
  std::array<std::string, 61> _fpsStrs;
  std::array<std::string, 512> _memStrs;
  Ref<Text> _fpsText;
  Ref<Text> _memText;
  double _fLastInterval = 0;
  int32_t _iFrames = 0;
};

}  // namespace tansy

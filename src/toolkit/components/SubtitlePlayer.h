#pragma once

#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "toolkit/components/SubRipParser.h"

namespace tansy {

/// Shows subtitles in a label. Their times count from the call of `Play`, in game time. Unused by this game.
class SubtitlePlayer : public Component {
 public:
  enum class State { Playing, Paused, Stopped };

  /// The subtitles in SubRip format.
  std::string Subtitle;

  void Play();
  void Pause();
  /// Continues at the position at which the playback was paused.
  void UnPause();
  /// Stops the playback. The current subtitle remains visible.
  void Stop() { _state = State::Stopped; }
  State GetState() const { return _state; }

  void OnFrame() override;

  HAS_MEMBERS(SubtitlePlayer)

 private:
  Ref<Text> _text;
  double _startTime = 0;
  double _pauseTime = 0;
  std::vector<tansy::Subtitle> _subs;
  size_t _cur = 0;
  State _state = State::Stopped;
};

}  // namespace tansy

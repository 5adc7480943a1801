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
  /// Keeps the current subtitle visible until `UnPause` is called. The time runs on meanwhile, so subtitles
  /// that end before that are skipped.
  void Pause() { _state = State::Paused; }
  void UnPause() {
    if (_state == State::Paused) _state = State::Playing;
  }
  /// Stops the playback. The current subtitle remains visible.
  void Stop() { _state = State::Stopped; }
  State GetState() const { return _state; }

  void OnFrame() override;

  HAS_MEMBERS(SubtitlePlayer)

 private:
  Ref<Text> _text;
  double _startTime = 0;
  std::vector<tansy::Subtitle> _subs;
  size_t _cur = 0;
  State _state = State::Stopped;
};

}  // namespace tansy

/*
 * Shows parsed subtitles in step with the clock. `Play` resets the state, and `OnFrame` moves
 * through the list in order.
 */
#include "toolkit/components/SubtitlePlayer.h"

#include "engine/core/Clock.h"

namespace tansy {

COMPONENT(SubtitlePlayer)
MEMBERS_OF(SubtitlePlayer, _text, Subtitle)

void SubtitlePlayer::Play() {
  if (_text) _text->SetText("");
  _startTime = Clock::Time();
  _subs = SubRipParser::Parse(Subtitle);
  _cur = 0;
  _state = State::Playing;
}

void SubtitlePlayer::OnFrame() {
  if (_state != State::Playing) return;
  if (_cur >= _subs.size()) {
    Stop();
    return;
  }
  const double elapsed = Clock::Time() - _startTime;
  // The member `Subtitle` hides the type of the same name, hence the `tansy::`.
  const tansy::Subtitle& subtitle = _subs[_cur];
  // A subtitle from 1 to 2.5 seconds is cleared in the first frame after 2.5.
  if (subtitle.EndTime.TotalSeconds() < elapsed) {
    if (_text) _text->SetText("");
    ++_cur;
  } else if (elapsed > subtitle.StartTime.TotalSeconds() && _text) {
    _text->SetText(subtitle.Text);
  }
}

}  // namespace tansy

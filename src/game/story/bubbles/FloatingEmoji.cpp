/*
 * Shows one of four mood animations at an offset from a character's head. `Show` stores the
 * settings and starts the delay; `OnLateFrame` then moves the object and counts down first the
 * delay, then the show time. Reaching `Hided` destroys the object, so each emoji serves for one
 * showing.
 */
#include "game/story/bubbles/FloatingEmoji.h"

#include <utility>

#include "base/Log.h"
#include "engine/core/Clock.h"
#include "game/map/characters/MapCharactorObject.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

COMPONENT(FloatingEmoji)

Ref<FloatingEmoji> FloatingEmoji::AddToActor(MapCharactorObject& character) {
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate("BraeEnv/MapFloatingEmoji");
  const Ref<FloatingEmoji> emoji = object ? object->Get<FloatingEmoji>() : Ref<FloatingEmoji>();
  if (emoji && character.HeadRoot()) emoji->_followedTrans = character.HeadRoot()->GetNode();
  return emoji;
}

void FloatingEmoji::Show(FloatEmojiType emojiType, float showTime, float offsetX, float offsetY,
                         float offsetZ, float delay, bool loop) {
  // The cast turns a negative value into a huge one, so this check rejects values below and above
  // the range.
  if (static_cast<size_t>(emojiType) >= Moods().size())
    return Log::Warning("There is no emoji " + EnumText(emojiType) + ".");
  _emojiType = emojiType;
  _showTime = showTime;
  _offset = {offsetX, offsetY, offsetZ};
  _delay = delay;
  _loop = loop;
  // Ends a pause left from an earlier call. On a new emoji this does nothing, since its state is
  // still `Hided`.
  PauseOrResume(false);
  SetState(State::Delaying);
}

void FloatingEmoji::SetState(State state) {
  _state = state;
  if (state == State::Hided) return Object().Destroy();
  if (state == State::Delaying) {
    for (const Ref<SkeletalAnim>& mood : Moods()) mood->Object().SetActive(false);
    // Without a delay, the animation starts in this call, not in the next frame.
    if (_delay > 0) return;
    _state = State::Showing;
  }
  const Ref<SkeletalAnim> mood = GetCurAnimation();
  mood->Object().SetActive(true);
  mood->Play(0, "animation", _loop);
}

void FloatingEmoji::OnLateFrame() {
  if (!_followedTrans || _state == State::Hided) return SetState(State::Hided);
  GetNode().SetPosition(_followedTrans->Position() + _offset);
  if (_state == State::Showing) {
    _showTime -= Clock::Dt();
    if (_showTime <= 0) SetState(State::Hided);
  } else {
    _delay -= Clock::Dt();
    if (_delay <= 0) SetState(State::Showing);
  }
}

void FloatingEmoji::PauseOrResume(bool pause) {
  if (IsHided() || std::exchange(_pause, pause) == pause) return;
  Object().SetActive(!pause);
}

}  // namespace tansy

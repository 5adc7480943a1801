#pragma once

#include <array>

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

class MapCharactorObject;

enum class FloatEmojiType : int32_t { Happy, Angry, Sleeping, Surprise };
ENUM_NAMES(FloatEmojiType, Happy, Angry, Sleeping, Surprise)

/// An emoji over a character's head that shows their mood. It appears after a delay, and is destroyed when
/// its time is over. Unused by this game.
class FloatingEmoji : public Component {
 public:
  enum class State { Delaying, Showing, Hided };

  /// Creates an emoji that follows the character's head; null if the template is missing. Call `Show` in the
  /// same frame, or the emoji is destroyed.
  static Ref<FloatingEmoji> AddToActor(MapCharactorObject& character);
  void Show(FloatEmojiType emojiType, float showTime, float offsetX, float offsetY, float offsetZ,
            float delay, bool loop);
  void Hide() { SetState(State::Hided); }
  bool IsHided() const { return _state == State::Hided; }
  /// If `pause` is true, hides the emoji and stops its timers. Otherwise shows it again.
  void PauseOrResume(bool pause);
  Ref<SkeletalAnim> GetCurAnimation() const { return Moods()[static_cast<size_t>(_emojiType)]; }

  void OnLateFrame() override;

  MEMBERS(FloatingEmoji, _happy, _angry, _sleeping, _surprise)

 private:
  /// Returns the animations of all moods, in the order of `FloatEmojiType`.
  std::array<Ref<SkeletalAnim>, 4> Moods() const { return {_happy, _angry, _sleeping, _surprise}; }
  void SetState(State state);

  Ref<SkeletalAnim> _happy, _angry, _sleeping, _surprise;
  bool _pause = false;
  State _state = State::Hided;
  float _delay = 0;
  float _showTime = 0;
  bool _loop = false;
  Vec3 _offset{0};
  FloatEmojiType _emojiType = FloatEmojiType::Happy;
  Ref<Node> _followedTrans;
};

}  // namespace tansy

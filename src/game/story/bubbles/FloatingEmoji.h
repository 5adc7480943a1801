#pragma once

#include <array>

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

class MapCharactorObject;

enum class FloatEmojiType : int32_t { Happy, Angry, Sleeping, Surprise };
ENUM_NAMES(FloatEmojiType, Happy, Angry, Sleeping, Surprise)

/// A mood over somebody's head. It comes after its delay, stays for its time and is gone.
class FloatingEmoji : public Component {
 public:
  enum class State { Delaying, Showing, Hided };

  /// It shows nothing yet. None without its template.
  static Ref<FloatingEmoji> AddToActor(MapCharactorObject& character);
  void Show(FloatEmojiType emojiType, float showTime, float offsetX, float offsetY, float offsetZ,
            float delay, bool loop);
  void Hide() { SetState(State::Hided); }
  bool IsHided() const { return _state == State::Hided; }
  /// Its times stand still meanwhile.
  void PauseOrResume(bool pause);
  Ref<SkeletalAnim> GetCurAnimation() const { return Moods()[static_cast<size_t>(_emojiType)]; }

  void OnLateFrame() override;

  MEMBERS(FloatingEmoji, _happy, _angry, _sleeping, _surprise)

 private:
  /// In the order of the types.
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

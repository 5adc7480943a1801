#pragma once

#include <memory>
#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/effects/Animator.h"

namespace tansy {

/// One style of movement of a character: the animations for walking, running and stairs, and the speeds in
/// units per second.
struct CharactorMoveAnimConfigItem {
  float defaultSpeed = 0;
  float walkSpeed = 0;
  std::string walkAnim;
  float runSpeed = 0;
  std::string runAnim;
  std::string DecenStairsAnim;
  std::string ClimbStairsAnim;

  float GetSpeed(const std::string& name) const { return name == runAnim ? runSpeed : walkSpeed; }
};

class CharactorMoveAnimConfig {
 public:
  static CharactorMoveAnimConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const CharactorMoveAnimConfigItem>;

  void Init();
  /// Returns the character's style of movement that contains the animation; null if there is none.
  ItemRef GetAnimItem(const std::string& characterId, const std::string& animation) const;
  /// Whether the animator's state plays an animation of the character for walking, running or stairs.
  bool IsMove(const std::string& characterId, const Animator::StateInfo& state) const {
    return GetAnimItem(characterId, state.name) != nullptr;
  }
  /// Whether the animator's state plays an animation of the character for walking, running or stairs. If so,
  /// sets `animation` to its name, otherwise to an empty string.
  bool IsMoveReturnAnim(const std::string& characterId, const Animator::StateInfo& state,
                        std::string& animation) const {
    const bool isMove = IsMove(characterId, state);
    animation = isMove ? state.name : "";
    return isMove;
  }

 private:
  OrderedMap<std::string, OrderedMap<std::string, ItemRef>> _charactorAnimItems;

  static inline RunState<CharactorMoveAnimConfig> current_;
};

}  // namespace tansy

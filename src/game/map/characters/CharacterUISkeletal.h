#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

class SkeletalGraphic;

/// Shows a character of the story in a panel. Unused by this game.
class CharacterUISkeletal : public Component {
 public:
  /// Shows a character who wears a suit and plays an animation. `skinId` has the form "<character>_<suit>".
  /// Returns false if an argument is empty or the character has no skeletal animation.
  bool UpdateView(const std::string& skinId, const std::string& animationName, bool loop);

  void OnActivate() override;

  HAS_MEMBERS(CharacterUISkeletal)

 private:
  std::string initSkinId;
  std::string initAnimationName;
  bool loop = true;

  Ref<SkeletalGraphic> _sg;
  std::string _currCharacterId;
  bool _init = false;
};

}  // namespace tansy

#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

class SkeletalGraphic;

/// Shows somebody of the story inside a panel. No template of this game has one.
class CharacterUISkeletal : public Component {
 public:
  /// A skin is named by its character, an underscore and the suit. False, with nothing changed, for
  /// an empty name; false with nobody shown for a character without a figure.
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

/*
 * Puts a character's skeletal graphic under this node, then dresses and animates it. The graphic
 * is kept while the character stays the same, so a new suit or animation only updates it.
 */
#include "game/map/characters/CharacterUISkeletal.h"

#include "engine/core/Node.h"
#include "engine/effects/SkeletalAnim.h"
#include "game/shell/assets/AssetUtility.h"

namespace tansy {

COMPONENT(CharacterUISkeletal)
MEMBERS_OF(CharacterUISkeletal, initSkinId, initAnimationName, loop)

void CharacterUISkeletal::OnActivate() {
  // Keeps a view that `UpdateView` has already shown.
  if (!_init) UpdateView(initSkinId, initAnimationName, loop);
}

bool CharacterUISkeletal::UpdateView(const std::string& skinId, const std::string& animationName,
                                     bool isLooped) {
  if (skinId.empty() || animationName.empty()) return false;
  // "ann_red" gives "ann"; an id without an underscore is used whole.
  const std::string character = skinId.substr(0, skinId.find('_'));
  if (_sg && character != _currCharacterId) {
    _sg->Object().Destroy();
    _sg = {};
    _currCharacterId.clear();
  }
  if (!_sg) {
    _sg = AssetUtility::CreateCharacterSkeletonGraphic(character);
    if (!_sg) return false;
    _currCharacterId = character;
    _sg->GetNode().SetParent(&GetNode(), Keep::Local);
  }
  _sg->SetSkin(skinId);
  _sg->SetLoop(isLooped);
  _sg->Play(0, animationName, isLooped);
  return _init = true;
}

}  // namespace tansy

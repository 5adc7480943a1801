#pragma once

#include <vector>

#include "engine/core/SceneObject.h"
#include "game/story/cutscenes/Cutscene.h"

namespace tansy {

/// An object of the map at which a character can play a cut scene. When the player taps it, the character
/// walks there and plays the first entry of `Cutscenes`.
class CutscenePoint : public Component {
 public:
  /// The character who plays the cut scene. The character needs a `CharacterUserInput` component.
  Ref<SceneObject> Character;
  std::vector<Ref<Cutscene>> Cutscenes;

  void OnTap(PointerEvent&) override;

  HAS_MEMBERS(CutscenePoint)
};

/// Settings for playing cut scenes one after another without a player. Does nothing by itself. Unused by this
/// game.
class CutsceneSim : public Component {
 public:
  float deltaTime = 1;
  bool autoSkip = false;
  bool ClearGarbage = false;
  bool loop = true;

  MEMBERS(CutsceneSim, deltaTime, autoSkip, ClearGarbage, loop)
};

}  // namespace tansy

#pragma once

#include <vector>

#include "engine/core/SceneObject.h"
#include "game/story/cutscenes/Cutscene.h"

namespace tansy {

/// A thing of the map at which somebody can play a scene. A tap sends him there.
class CutscenePoint : public Component {
 public:
  /// Has a `CharacterUserInput`.
  Ref<SceneObject> Character;
  std::vector<Ref<Cutscene>> Cutscenes;

  void OnTap(PointerEvent&) override;

  HAS_MEMBERS(CutscenePoint)
};

}  // namespace tansy

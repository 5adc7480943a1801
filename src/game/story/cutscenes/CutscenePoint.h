#pragma once

#include <vector>

#include "engine/core/SceneObject.h"
#include "game/story/cutscenes/Cutscene.h"

namespace tansy {

/// A thing of the map at which somebody can play a scene.
class CutscenePoint : public Component {
 public:
  Ref<SceneObject> Character;
  std::vector<Ref<Cutscene>> Cutscenes;

  HAS_MEMBERS(CutscenePoint)
};

}  // namespace tansy

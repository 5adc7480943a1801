#pragma once

#include <string>

#include "base/OrderedMap.h"
#include "game/story/cutscenes/Cutscene.h"
#include "game/story/cutscenes/CutsceneStartType.h"

namespace tansy {

/// Plays the cut scenes, of which one blocking one and one of the feedback kind can be
/// current. Stands in the map's scene.
class CutsceneManager : public Component {
 public:
  /// Raised with the cut scene and its start type.
  static constexpr const char* CutsceneStartEvent = "CutsceneManagerCutsceneStart";
  static constexpr const char* CutsceneFinishEvent = "CutsceneManagerCutsceneFinish";

  /// None outside the map's scene.
  static Ref<CutsceneManager> Current();

  OrderedMap<Ref<Cutscene>, CutsceneStartType> cutscenes;
  Ref<Cutscene> currBlockCutscene;
  Ref<Cutscene> currFeedbackCutscene;
  bool IsPlaying = false;

  /// None for a name that is no cut scene.
  Ref<Cutscene> Play(const std::string& name, CutsceneStartType startType, bool trackable);
  bool Has(CutsceneStartType startType) const;
};

}  // namespace tansy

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
  /// Since a scene began, until any has ended.
  bool IsPlaying = false;

  /// A blocking one takes the place of the one before, and stops the map. None for a name that is
  /// no cut scene; whoever waits for its end has it then.
  Ref<Cutscene> Play(const std::string& name, CutsceneStartType startType, bool trackable);
  bool Has(CutsceneStartType startType) const { return Get(startType).Exists(); }
  bool Has(const std::string& name) const { return Get(name).Exists(); }
  Ref<Cutscene> Get(CutsceneStartType startType) const;
  /// In any letter case.
  Ref<Cutscene> Get(const std::string& name) const;
  void StopAllCutScene();

 private:
  void Begin(Cutscene& scene, CutsceneStartType startType);
  void OnCutsceneFinished(Cutscene& scene);
  void LeaveBlocked();
};

}  // namespace tansy

#pragma once

#include <string>

#include "base/OrderedMap.h"
#include "game/story/cutscenes/Cutscene.h"
#include "game/story/cutscenes/CutsceneStartType.h"

namespace tansy {

/// Plays the cut scenes of the town. At most one blocking scene and one feedback scene play at a time. Exists
/// only in the map's scene.
class CutsceneManager : public Component {
 public:
  // Raised with the cut scene and its start type.
  static constexpr const char* CutsceneStartEvent = "CutsceneManagerCutsceneStart";
  static constexpr const char* CutsceneFinishEvent = "CutsceneManagerCutsceneFinish";

  /// Null outside the map's scene.
  static Ref<CutsceneManager> Current();

  OrderedMap<Ref<Cutscene>, CutsceneStartType> cutscenes;
  Ref<Cutscene> currBlockCutscene;
  Ref<Cutscene> currFeedbackCutscene;
  /// True from the start of a scene until any scene ends, even if others are still playing.
  bool IsPlaying = false;

  /// Plays a scene. A blocking scene stops the map, and ends the blocking scene before it. Returns null if
  /// there is no scene of this name. `CutsceneFinishEvent` is not raised then, so callers must not wait for
  /// it.
  Ref<Cutscene> Play(const std::string& name, CutsceneStartType startType, bool trackable);
  bool Has(CutsceneStartType startType) const { return Get(startType).Exists(); }
  bool Has(const std::string& name) const { return Get(name).Exists(); }
  Ref<Cutscene> Get(CutsceneStartType startType) const;
  /// Returns the playing scene with this name, ignoring letter case; null if there is none.
  Ref<Cutscene> Get(const std::string& name) const;
  void StopAllCutScene();

 private:
  void Begin(Cutscene& scene, CutsceneStartType startType);
  void OnCutsceneFinished(Cutscene& scene);
  void LeaveBlocked();
};

}  // namespace tansy

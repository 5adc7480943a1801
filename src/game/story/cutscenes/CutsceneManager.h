#pragma once

#include <string>

#include "base/OrderedMap.h"
#include "game/story/cutscenes/Cutscene.h"
#include "game/story/cutscenes/CutsceneStartType.h"

namespace tansy {

/// Plays the cut scenes of the town. Some of them are blocking: they pause the rest of the town, and only one
/// of them plays at a time. The manager exists only while the town's map is loaded.
class CutsceneManager : public Component {
 public:
  // Events that are raised when a cut scene starts or ends, with the cut scene and its start type.
  static constexpr const char* CutsceneStartEvent = "CutsceneManagerCutsceneStart";
  static constexpr const char* CutsceneFinishEvent = "CutsceneManagerCutsceneFinish";

  /// Returns the manager of the town's map; null while no map is loaded.
  static Ref<CutsceneManager> Current();

  OrderedMap<Ref<Cutscene>, CutsceneStartType> cutscenes;
  Ref<Cutscene> currBlockCutscene;
  Ref<Cutscene> currFeedbackCutscene;
  /// Set to true when a cut scene starts, and to false when any cut scene ends, even if others are still
  /// playing. To find out whether a certain cut scene is playing, call `Has`.
  bool IsPlaying = false;

  /// Plays a cut scene. A blocking cut scene ends any other blocking cut scene, and pauses everything on the
  /// map except its own actors. If there is no cut scene with this name, returns null and never raises
  /// `CutsceneFinishEvent`, so callers must not wait for this event. `trackable` has no effect.
  Ref<Cutscene> Play(const std::string& name, CutsceneStartType startType, bool trackable);
  bool Has(CutsceneStartType startType) const { return Get(startType).Exists(); }
  bool Has(const std::string& name) const { return Get(name).Exists(); }
  Ref<Cutscene> Get(CutsceneStartType startType) const;
  /// Returns the playing cut scene with this name, ignoring letter case; null if there is none.
  Ref<Cutscene> Get(const std::string& name) const;
  void StopAllCutScene();

 private:
  void Begin(Cutscene& scene, CutsceneStartType startType);
  void OnCutsceneFinished(Cutscene& scene);
  void EndBlockingScene();
};

}  // namespace tansy

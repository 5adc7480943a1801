#pragma once

#include <string>
#include <vector>

#include "base/Delegate.h"
#include "engine/sequencer/Timeline.h"

namespace tansy {

/// A scene of the story that plays on the map. Its timeline items are on the objects below it.
class Cutscene : public Timeline {
 public:
  /// Raised once, when the scene has ended or was stopped.
  Multicast<Cutscene&> CutsceneFinished;
  /// Unused by this game.
  bool trackable = false;
  /// Ids of the map points whose actions begin after the scene, as soon as their characters are free.
  std::vector<std::string> mapPointIds;
  /// Whether the actors return to their standing animation before the scene begins. In a blocking scene they
  /// always do.
  bool resetCharactorAnim = false;
  /// Whether the camera moves smoothly back to its default zoom after the scene.
  bool resetMapCameraOrthographicByMoveAction = false;
  /// The object whose `AnimatorCrossFadeEvent` makes an actor celebrate what was built.
  Ref<SceneObject> StartAni;

  /// Chooses one of the two celebrations: the second one if `variant` is 2, otherwise the first one.
  void ChangeTaskCompleteAnimation(int variant) const;

  HAS_MEMBERS(Cutscene)

 protected:
  void OnFinished() override;
};

}  // namespace tansy

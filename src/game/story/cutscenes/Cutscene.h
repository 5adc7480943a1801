#pragma once

#include <string>
#include <vector>

#include "base/Delegate.h"
#include "engine/sequencer/Timeline.h"

namespace tansy {

/// A cut scene of the story that plays on the map. The items of its timeline are on its child objects.
class Cutscene : public Timeline {
 public:
  /// Raised when the cut scene has ended or was stopped.
  Multicast<Cutscene&> CutsceneFinished;
  /// Unused by this game.
  bool trackable = false;
  /// Ids of `MapPoint`s, the places where characters do something on the map. After the cut scene, the action
  /// at each of these places begins as soon as its characters are free.
  std::vector<std::string> mapPointIds;
  /// Whether the actors are put into their standing animation before the cut scene begins. This is always
  /// done in a blocking cut scene, and never in a cut scene of the type `Feedback`: see `CutsceneStartType`.
  bool resetCharactorAnim = false;
  /// Whether the camera zooms smoothly back to its default after the cut scene. No effect in blocking cut
  /// scenes, because their end resets the zoom at once.
  bool resetMapCameraOrthographicByMoveAction = false;
  /// The object with the `AnimatorCrossFadeEvent` that starts an actor's celebration after something was
  /// built.
  Ref<SceneObject> StartAni;

  /// Chooses the animation with which the actor celebrates a finished task: the second one if `variant` is 2,
  /// otherwise the first one.
  void ChangeTaskCompleteAnimation(int variant) const;

  HAS_MEMBERS(Cutscene)

 protected:
  void OnFinished() override;
};

}  // namespace tansy

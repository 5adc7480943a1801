#pragma once

#include <string>
#include <vector>

#include "base/Delegate.h"
#include "engine/sequencer/Timeline.h"

namespace tansy {

/// A moment of the story that plays on the map: what happens stands below it, each thing at its time.
class Cutscene : public Timeline {
 public:
  /// Raised once, when it has ended or was stopped.
  Multicast<Cutscene&> CutsceneFinished;
  bool trackable = false;
  /// Points of the map that are its people's afterwards.
  std::vector<std::string> mapPointIds;
  /// Those who act in a scene that doesn't block the map begin it from their rest.
  bool resetCharactorAnim = false;
  /// The camera then goes back to its size by a move.
  bool resetMapCameraOrthographicByMoveAction = false;
  /// Has the event that lets somebody celebrate what was built.
  Ref<SceneObject> StartAni;

  /// There are two ways to celebrate: 2 is the second.
  void ChangeTaskCompleteAnimation(int variant) const;

  HAS_MEMBERS(Cutscene)

 protected:
  void OnFinished() override;
};

}  // namespace tansy

#pragma once

#include <string>
#include <vector>

#include "base/Delegate.h"
#include "engine/core/Component.h"

namespace tansy {

/// A moment of the story that plays on the map. Scenes have no timeline yet: one that plays ends
/// with the next frame.
class Cutscene : public Component {
 public:
  /// Raised once, when it has ended or was stopped.
  Multicast<Cutscene&> CutsceneFinished;
  bool trackable = false;
  /// Who plays in it.
  std::vector<Ref<SceneObject>> actors;
  /// Those who act in a scene that doesn't block the map begin it from their rest.
  bool resetCharactorAnim = false;
  /// The camera then goes back to its size by a move.
  bool resetMapCameraOrthographicByMoveAction = false;

  /// From the start, or on after a pause.
  void Play() { state_ = State::Playing; }
  void Pause();
  void Resume();
  // Both end it inside the call; one that doesn't play stays as it is.
  void Stop() { Finish(); }
  void Skip() { Finish(); }

  void OnFrame() override;

  HAS_MEMBERS(Cutscene)

 private:
  enum class State { Inactive, Playing, Paused };
  void Finish();

  State state_ = State::Inactive;
};

}  // namespace tansy

#pragma once

#include <memory>

#include "game/shell/tools/IBehaviour.h"
#include "game/story/cutscenes/Cutscene.h"

namespace tansy {

/// Plays a scene that stands on the map already, as one step of a figure's plan.
class PlayCutsceneBahaviour : public IBehaviour {
 public:
  explicit PlayCutsceneBahaviour(Ref<Cutscene> cutscene) : cutscene_(std::move(cutscene)) {}

  void Execute() override;
  void Interrupt() override;
  /// Also when the scene is gone, so that the next step comes.
  bool IsDone() override { return *isDone || !cutscene_; }

 private:
  Ref<Cutscene> cutscene_;
  /// The scene's handler may outlive this.
  std::shared_ptr<bool> isDone = std::make_shared<bool>(false);
};

}  // namespace tansy

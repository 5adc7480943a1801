#pragma once

#include <memory>

#include "game/shell/tools/IBehaviour.h"
#include "game/story/cutscenes/Cutscene.h"

namespace tansy {

/// A behaviour that plays a cut scene which already exists on the map.
class PlayCutsceneBahaviour : public IBehaviour {
 public:
  explicit PlayCutsceneBahaviour(Ref<Cutscene> cutscene) : cutscene_(std::move(cutscene)) {}

  void Execute() override;
  void Interrupt() override;
  /// Returns whether the cut scene has ended. Also true if the cut scene was destroyed, so that the next
  /// behaviour begins.
  bool IsDone() override { return *isDone || !cutscene_; }

 private:
  Ref<Cutscene> cutscene_;
  /// Whether the cut scene has ended. Shared with the listener that sets it, which may outlive this object.
  std::shared_ptr<bool> isDone = std::make_shared<bool>(false);
};

}  // namespace tansy

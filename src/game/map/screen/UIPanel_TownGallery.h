#pragma once

#include "engine/ui/controls/Button.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// A panel with which developers look at the town at every point of the story. Each tap on its button
/// finishes the next task of the story, without cost or reward, and the camera shows the result.
class UIPanel_TownGallery : public UIPanelBase {
 public:
  Ref<Button> btn_Build;

  void OnInitUI() override;

  HAS_MEMBERS(UIPanel_TownGallery)

 private:
  /// Closes the panel but keeps its button on the screen, because the town's camera doesn't move while a
  /// panel is open.
  void LeaveButton();
  static void FinishNextTask();
};

}  // namespace tansy

#pragma once

#include "engine/ui/controls/Button.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// For looking at the town, as WidgetGallery is for widgets: each tap on its button finishes the next
/// task of the story, without cost or reward, and the camera shows it.
class UIPanel_TownGallery : public UIPanelBase {
 public:
  Ref<Button> btn_Build;

  void OnInitUI() override;

  HAS_MEMBERS(UIPanel_TownGallery)

 private:
  /// The town's camera rests while a panel is open. With the first tap the panel goes, and the button stays.
  void LeaveButton();
  static void Build();
};

}  // namespace tansy

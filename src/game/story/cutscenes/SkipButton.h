#pragma once

#include "engine/ui/controls/Button.h"
#include "game/widgets/overlays/ContentUIBase.h"

namespace tansy {

/// Skips the cut scene that blocks the map. It stands beside the letterbox, which shows it.
class SkipButton : public ContentUIBase<SkipButton> {
 public:
  void Show() override;
  void SetInteractable(bool on);
  /// One tap in each half second counts.
  void OnClick();

  void OnCreate() override;

  HAS_MEMBERS(SkipButton)

 private:
  Ref<Button> button;
  /// Seconds.
  float interval = 0.5f;
  double lastTime = 0;
};

}  // namespace tansy

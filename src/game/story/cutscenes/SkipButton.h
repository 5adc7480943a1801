#pragma once

#include "engine/ui/controls/Button.h"
#include "game/widgets/overlays/ContentUIBase.h"

namespace tansy {

/// The button that skips the blocking cut scene, which is the one that pauses the rest of the town.
/// `BlackBar` shows and hides the button.
class SkipButton : public ContentUIBase<SkipButton> {
 public:
  void Show() override;
  void SetInteractable(bool on);
  /// Skips the blocking cut scene. Ignores a tap less than `interval` seconds after the previous one, or
  /// after the button has appeared.
  void OnClick();

  void OnCreate() override;

  HAS_MEMBERS(SkipButton)

 private:
  Ref<Button> button;
  /// Minimum time between two taps, in seconds.
  float interval = 0.5f;
  /// When the button last skipped a cut scene or appeared, in the time of `Clock::Time`.
  double lastTime = 0;
};

}  // namespace tansy

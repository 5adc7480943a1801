#pragma once

#include "game/widgets/legacy/UICacheInfo.h"

namespace tansy {

class CanvasGroupFade;

/// A cover for the screen while the game waits for its server. If several templates contain this component,
/// only the first instance is kept. Only the developers' scene `GalleryOlder` shows the cover.
class ConnectingServerCanvas final : public UICacheInfo {
 public:
  /// Returns the only instance; null if no template has created it yet.
  static Ref<ConnectingServerCanvas> instance();

  bool IsShowing() const { return _isShowing; }
  void Show();
  void Hide();

  void OnCreate() override;
  /// For developers: the key H hides the cover if developer keys are switched on. The key S doesn't show it
  /// again, because `OnFrame` isn't called while the cover is hidden.
  void OnFrame() override;

 private:
  Ref<CanvasGroupFade> _fade;
  bool _isShowing = false;
};

}  // namespace tansy

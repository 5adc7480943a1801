#pragma once

#include "game/widgets/legacy/UICacheInfo.h"

namespace tansy {

class CanvasGroupFade;

/// Covers the screen while the game waits for its server. If several templates contain this component, only
/// the first instance is kept.
class ConnectingServerCanvas final : public UICacheInfo {
 public:
  /// Returns the only instance; null if no template has created it yet.
  static Ref<ConnectingServerCanvas> instance();

  bool IsShowing() const { return _isShowing; }
  void Show();
  void Hide();

  void OnCreate() override;
  /// For developers: the key S shows the cover, and H hides it. Keys are only received while developer keys
  /// are switched on.
  void OnFrame() override;

 private:
  Ref<CanvasGroupFade> _fade;
  bool _isShowing = false;
};

}  // namespace tansy

#pragma once

#include "game/widgets/legacy/UICacheInfo.h"

namespace tansy {

class CanvasGroupFade;

/// Covers the screen while the game waits for its server. Several templates may carry it;
/// the first one stays.
class ConnectingServerCanvas final : public UICacheInfo {
 public:
  /// None until a template has brought one.
  static Ref<ConnectingServerCanvas> instance();

  bool IsShowing() const { return _isShowing; }
  void Show();
  void Hide();

  void OnCreate() override;
  /// While developer keys are switched on, S shows and H hides it.
  void OnFrame() override;

 private:
  Ref<CanvasGroupFade> _fade;
  bool _isShowing = false;
};

}  // namespace tansy

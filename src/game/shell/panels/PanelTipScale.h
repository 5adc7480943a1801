#pragma once

#include <vector>

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Lets a tip bubble grow to its full size when it appears. Closes the bubble when the player touches
/// anything else.
class PanelTipScale : public Component {
 public:
  bool IsClose = false;
  /// Scale of the open bubble.
  Vec3 originalScale{1};
  Delegate<> OnTipsHideEvent;
  Delegate<> OnTipsShowEvent;

  void Close();

  void OnActivate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(PanelTipScale)

 private:
  void CheckTipShow(const std::vector<Ref<SceneObject>>& touched);
  void StopListening();

  /// When the bubble appeared, or the last tap of the series that opened it. In the time of
  /// `Clock::UnscaledTime`.
  double lastTap_ = 0;
};

}  // namespace tansy

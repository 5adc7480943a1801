#pragma once

#include <vector>

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// Pops a tip bubble in, and closes it as soon as the player touches anything else.
class PanelTipScale : public Component {
 public:
  bool IsClose = false;
  /// How large the bubble becomes.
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
};

}  // namespace tansy

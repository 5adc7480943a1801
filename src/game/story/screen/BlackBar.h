#pragma once

#include <vector>

#include "game/widgets/effects/UIElementEffect.h"
#include "game/widgets/overlays/ContentUIBase.h"

namespace tansy {

/// The dark bars above and below a blocking cut scene, which is a cut scene that pauses the rest of the town.
/// They appear together with a button that skips the cut scene.
class BlackBar : public ContentUIBase<BlackBar> {
 public:
  /// Returns whether the bars are visible; false as soon as they begin to slide away.
  bool IsShow() const override { return isShown_; }
  /// Shows the bars. Does nothing unless a blocking cut scene is playing.
  void Show() override;
  /// Lets the bars slide away. Raises `Hided` immediately, not when they are gone.
  void Hide() override;

  void OnCreate() override;

  HAS_MEMBERS(BlackBar)

 private:
  Ref<SceneObject> skipBtn;
  std::vector<Ref<UIElementEffect>> _elementEffects;
  bool isShown_ = false;
};

}  // namespace tansy

#pragma once

#include "base/Numbers.h"
#include "engine/core/Component.h"

namespace tansy {

/// Tints what its object shows, by as much as a factor says, and leaves the object's
/// own colour to others.
class ColorEffect final : public Component {
 public:
  /// 0 for none to 1 for all of the tint.
  float Factor() const { return factor_; }
  void SetFactor(float factor);

  void OnActivate() override { Show(factor_); }
  void OnDeactivate() override { Show(0); }

  HAS_MEMBERS(ColorEffect)

 private:
  void Show(float factor) const;

  Color color_{1, 0.8f, 0.3f};
  float factor_ = 1;
};

}  // namespace tansy

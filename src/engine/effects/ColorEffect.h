#pragma once

#include "base/Numbers.h"
#include "engine/core/Component.h"

namespace tansy {

/// Tints what its object shows. Doesn't change the object's own colour, which other code may set.
class ColorEffect final : public Component {
 public:
  /// Strength of the tint, from 0 (none) to 1 (full).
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

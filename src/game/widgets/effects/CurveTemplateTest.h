#pragma once

#include <vector>

#include "game/widgets/effects/CurveTemplate.h"

namespace tansy {

/// A tool for designers to try curve templates. All templates on this object and its children move this
/// object, and aren't destroyed after playing. Unused by this game.
class CurveTemplateTest : public Component {
 public:
  std::vector<Ref<CurveTemplate>> acts;

  void OnBegin() override;
};

}  // namespace tansy

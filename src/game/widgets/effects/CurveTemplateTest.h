#pragma once

#include <vector>

#include "game/widgets/effects/CurveTemplate.h"

namespace tansy {

/// A tool for designers to try curve templates. The templates on this object and its children all move this
/// object. They aren't destroyed after playing, so that they can be played again. Unused by this game.
class CurveTemplateTest : public Component {
 public:
  std::vector<Ref<CurveTemplate>> acts;

  void OnBegin() override;
};

}  // namespace tansy

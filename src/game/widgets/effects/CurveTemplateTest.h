#pragma once

#include <vector>

#include "game/widgets/effects/CurveTemplate.h"

namespace tansy {

/// Lets a designer try curve templates. All templates on this object and its children move this object, and
/// are not destroyed after the run. Unused by this game.
class CurveTemplateTest : public Component {
 public:
  std::vector<Ref<CurveTemplate>> acts;

  void OnBegin() override;
};

}  // namespace tansy

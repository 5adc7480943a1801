#pragma once

#include <vector>

#include "game/widgets/effects/CurveTemplate.h"

namespace tansy {

/// Lets a designer try curve templates: all those on its object and below move this
/// object, and stay after they have played. No template of this game has one.
class CurveTemplateTest : public Component {
 public:
  std::vector<Ref<CurveTemplate>> acts;

  void OnBegin() override;
};

}  // namespace tansy

#pragma once

#include "sdk/online/activities/ActivitySystem.h"

namespace tansy {

/// Tells the service SDK which of its timed activities this game uses.
class ActivitySystemOpenConfig : public ActivitySystemConfig {
 public:
  std::vector<ActivityConfigKey> Configs() const override;
};

}  // namespace tansy

#pragma once

#include "sdk/online/activities/ActivitySystem.h"

namespace tansy {

/// The timed activities of the service SDK that the game runs.
class ActivitySystemOpenConfig : public ActivitySystemConfig {
 public:
  std::vector<ActivityConfigKey> Configs() const override;
};

}  // namespace tansy

#pragma once

#include "sdk/online/activities/ActivitySystem.h"

namespace tansy {

/// Lists the timed activities of the service SDK that this game uses.
class ActivitySystemOpenConfig : public ActivitySystemConfig {
 public:
  std::vector<ActivityConfigKey> Configs() const override;
};

}  // namespace tansy

#pragma once

#include "sdk/online/activities/ActivitySystem.h"

namespace tansy {

/// Which of the SDK's timed activities the game runs.
class ActivitySystemOpenConfig : public ActivitySystemConfig {
 public:
  std::vector<ActivityConfigKey> Configs() const override;
};

}  // namespace tansy

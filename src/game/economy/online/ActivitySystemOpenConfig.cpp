/*
 * Lists two activities for the SDK, each as a type followed by three strings that belong to it.
 */
#include "game/economy/online/ActivitySystemOpenConfig.h"

namespace tansy {

std::vector<ActivityConfigKey> ActivitySystemOpenConfig::Configs() const {
  return {
      {ActivityType::CrossPromotion, "activity_cross_promotion", "activities", "CrossPromotion"},
      {ActivityType::CycleGift2, "activity_cyclegift2", "activities", "cyclegift2"},
  };
}

}  // namespace tansy

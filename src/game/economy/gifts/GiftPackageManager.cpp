#include "game/economy/gifts/GiftPackageManager.h"

#include "game/economy/gifts/GiftPackageDefinition.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

bool GiftPackageManager::IsPushingNovice() const {
  if (GiftIndexList.empty() || Osprey::Timer::TimerSystem::ServerUtcNow() > PushGiftEndTime) return false;
  const auto* const pack = GiftPackageDefinition::GiftDefinitionsDict->Find(GiftIndexList.front());
  return pack && (*pack)->GiftType == GiftPackageType::NovicePackage;
}

}  // namespace tansy

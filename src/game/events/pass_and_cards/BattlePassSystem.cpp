#include "game/events/pass_and_cards/BattlePassSystem.h"

#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

void BattlePassSystem::InitSystem(const std::function<void()>& callback) {
  _isVip = SaveUtils::GetBool("BP_IsVip");
  _isGoldVip = SaveUtils::GetBool("BP_IsGoldVip");
  if (callback) callback();
}

void BattlePassSystem::BuyVipCB() {
  _isVip = true;
  SaveUtils::SetBool("BP_IsVip", true);
}

void BattlePassSystem::BuyGoldVipCB() {
  _isGoldVip = true;
  SaveUtils::SetBool("BP_IsGoldVip", true);
}

}  // namespace tansy

/*
 * Keeps the two paid tracks as separate saved flags, read anew at each question, so the answers
 * don't depend on `InitSystem`. Buying one track leaves the other flag alone.
 */
#include "game/events/pass_and_cards/BattlePassSystem.h"

#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

constexpr const char* VipKey = "BP_IsVip";
constexpr const char* GoldVipKey = "BP_IsGoldVip";

}  // namespace

void BattlePassSystem::InitSystem(const std::function<void()>& callback) {
  // There is nothing to load, so the callback runs before this returns.
  if (callback) callback();
}

bool BattlePassSystem::IsVIP() const { return SaveUtils::GetBool(VipKey); }
bool BattlePassSystem::IsGoldVIP() const { return SaveUtils::GetBool(GoldVipKey); }
void BattlePassSystem::BuyVipCB() { SaveUtils::SetBool(VipKey, true); }
void BattlePassSystem::BuyGoldVipCB() { SaveUtils::SetBool(GoldVipKey, true); }

}  // namespace tansy

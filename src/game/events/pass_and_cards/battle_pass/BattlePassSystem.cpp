/*
 * Answers from the save whether a paid track is owned, and records a purchase there. The flags are
 * independent, and no copy is held in memory, so a purchase counts from the next question on.
 */
#include "game/events/pass_and_cards/battle_pass/BattlePassSystem.h"

#include "game/shell/names/Consts.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

constexpr const char* VipKey = Consts::SaveKey_BattlePass_Vip;
constexpr const char* GoldVipKey = Consts::SaveKey_BattlePass_GoldVip;

}  // namespace

// Calls back at once, as no data has to be loaded first.
void BattlePassSystem::InitSystem(const std::function<void()>& callback) {
  if (callback) callback();
}

bool BattlePassSystem::IsVIP() const { return SaveUtils::GetBool(VipKey); }
bool BattlePassSystem::IsGoldVIP() const { return SaveUtils::GetBool(GoldVipKey); }
void BattlePassSystem::BuyVipCB() { SaveUtils::SetBool(VipKey, true); }
void BattlePassSystem::BuyGoldVipCB() { SaveUtils::SetBool(GoldVipKey, true); }

}  // namespace tansy

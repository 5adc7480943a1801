// The functions of `BattlePassSystem` for the player's score, the claims of rewards, and the paid tiers.

#include "game/events/battle_pass/BattlePassSystem.h"

#include <algorithm>
#include <limits>
#include <map>

#include "game/board/player/PlayerData.h"
#include "game/events/battle_pass/BattlePassDefinition.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

constexpr int32_t GiftLine = -1;

void Give(const MergeRewardItem& reward, const char* reason, Vec3 from) {
  GameManager::Instance()->Give(
      {.rewards = {reward}, .reason = reason, .show = RewardShow::Flight, .from = from});
}

// A reward gets an entry only when it is claimed, so a missing key means not claimed.
bool IsClaimed(const BattlePassSystem::Claims& claims, int32_t pointIndex) {
  const bool* const claimed = claims.Find(pointIndex);
  return claimed && *claimed;
}

}  // namespace

// --- The score -------------------------------------------------------------------------------------

int32_t BattlePassSystem::curBPLevel() const {
  // Copies the scores into a `std::map` to visit the stages in ascending order, because the loop
  // stops at the first stage that is out of reach. If stages 1 to 3 need 100, 250 and 400 points,
  // a score of 300 gives 2.
  std::map<int32_t, int32_t> scores;
  for (const auto& [stage, definition] : *BattlePassDefinition::DefinitionsDict)
    scores[stage] = definition.allExp;
  int32_t reached = 0;
  for (const auto& [stage, score] : scores) {
    if (totalScore < score) break;
    reached = stage;
  }
  return reached;
}

void BattlePassSystem::AddBattlePassScore(int32_t addExp) {
  if (!IsOpen()) return;
  constexpr int64_t Most = std::numeric_limits<int32_t>::max();
  // Adds in 64 bits and then caps the sum, so a score close to the limit stays at 2,147,483,647
  // instead of overflowing.
  totalScore = static_cast<int32_t>(std::min(int64_t{totalScore} + addExp, Most));
  SaveData_TotalExp();
  RefreshViews();
}

void BattlePassSystem::BuySpeedUpPackage() {
  // The maximum keeps a score that is already beyond the last stage, so the points for chests
  // aren't lost.
  totalScore = std::max(totalScore, *BattlePassDefinition::maxExperience);
  SaveData_TotalExp();
}

// --- Rewards ---------------------------------------------------------------------------------------

BattlePassRewardState BattlePassSystem::GetRewardStateInPoint(bool isFree, int32_t pointIndex,
                                                              MergeRewardItem& reward) const {
  using State = BattlePassRewardState;
  reward = {};
  const bool isClaimed = IsClaimed(isFree ? freeClaimedData : payClaimedData, pointIndex);
  const bool isMine = isFree || IsPay();
  // Index 0 is stage 1. The gift row's -1 looks for stage 0, and is treated as the gift only if
  // the table has no such stage.
  const BattlePassDefinition* const stage = BattlePassDefinition::DefinitionsDict->Find(pointIndex + 1);
  if (stage) {
    reward = isFree ? stage->freeReward() : stage->vipReward();
    if (!reward.IsValidReward()) return State::NoReward;
  } else if (pointIndex == GiftLine) {
    reward = isFree ? BattlePassDefinition::FreeReward
                    : MergeRewardItem{.name = BattlePassDefinition::VipSendItemName};
  } else {
    return State::NoReward;
  }
  // Comes before the checks of tier and score, so a claimed reward stays `Claimed` whatever these
  // say.
  if (isClaimed) return State::Claimed;
  // The gift row has no `stage` and needs no points: its free gift is ready at once, its paid gift
  // as soon as the player has a tier.
  const bool isReached = !stage || totalScore >= stage->allExp;
  return isMine && isReached ? State::UnlockButNotClaimed : State::Lock;
}

bool BattlePassSystem::TryClaimReward(bool isFree, int32_t pointIndex, Vec3 worldPos) {
  MergeRewardItem reward;
  // This check also stops a second claim of the same reward, because the first one sets its entry
  // below.
  if (GetRewardStateInPoint(isFree, pointIndex, reward) != BattlePassRewardState::UnlockButNotClaimed)
    return false;
  (isFree ? freeClaimedData : payClaimedData).Set(pointIndex, true);
  // `TryAnalytics` counts the entries of `freeClaimedData`, so it must run after the new entry is
  // set. The paid gift is only marked, as in `TryClaimVipFreeItem`.
  if (isFree) {
    Give(reward, "bpFreeReward", worldPos);
    TryAnalytics();
  } else if (pointIndex != GiftLine) {
    Give(reward, "bpGoldReward", worldPos);
  }
  SaveData_Claimed();
  RefreshRedDots();
  return true;
}

void BattlePassSystem::TryAnalytics() const {
  const std::string label = "battlepass";
  // The free gift row counts too, because its entry is in the same map.
  const size_t claimed = freeClaimedData.Count();
  AnalyticsUtil::trackActivityStep(label, static_cast<int>(claimed));
  if (claimed == 1)
    AnalyticsUtil::trackActivityStart(label);
  else if (claimed == BattlePassDefinition::DefinitionsDict->Count())
    AnalyticsUtil::trackActivityEnd(label);
}

void BattlePassSystem::TryClaimVipFreeItem() {
  // `GrantTier` calls this for each tier bought, so with the second tier the gift is already
  // claimed and nothing changes.
  if (!IsPay() || IsClaimed(payClaimedData, GiftLine)) return;
  payClaimedData.Set(GiftLine, true);
  SaveData_Claimed();
}

bool BattlePassSystem::HasReadyReward(int32_t pointIndex) const {
  const auto isReady = [&](bool isFree) {
    MergeRewardItem reward;
    return GetRewardStateInPoint(isFree, pointIndex, reward) == BattlePassRewardState::UnlockButNotClaimed;
  };
  return isReady(true) || isReady(false);
}

bool BattlePassSystem::HasRewerdCanClaim() const {
  // Below this level `OpenBPPanel` shows only the locked panel, so no reward counts as ready.
  if (GameManager::Instance()->playerData->CurrentExpLevel < BattlePassDefinition::openLv) return false;
  const int32_t level = curBPLevel();
  // The keys are stage numbers, but `HasReadyReward` takes an index. At level 3, it is asked about
  // indices 0 to 2.
  return std::ranges::any_of(*BattlePassDefinition::DefinitionsDict, [&](const auto& stage) {
    return stage.first <= level && HasReadyReward(stage.first - 1);
  });
}

// --- Beyond the last stage -------------------------------------------------------------------------

bool BattlePassSystem::IsOpenExtraScore() const {
  return _isGoldVip && totalScore >= *BattlePassDefinition::maxExperience;
}

bool BattlePassSystem::CanClaimScoreReward() const {
  // The division gives the number of whole chests earned so far. With 450 points beyond the last
  // stage it is 2, so a chest is ready while 0 or 1 have been claimed. `IsOpenExtraScore` comes
  // first and rules out a negative difference.
  return IsOpenExtraScore() &&
         (totalScore - *BattlePassDefinition::maxExperience) / stageScores > claimScoreRewardCounts;
}

std::pair<int32_t, int32_t> BattlePassSystem::GetScoreProgress() const {
  // Claimed chests aren't subtracted from the points: with 450 points and one chest claimed, the
  // result is 450 of 400. Before the last stage is reached, the first number is negative.
  return {totalScore - *BattlePassDefinition::maxExperience, (claimScoreRewardCounts + 1) * stageScores};
}

bool BattlePassSystem::TryClaimScoreReward(Vec3 startPos) {
  if (!CanClaimScoreReward()) return false;
  // Each call grants one chest, so a player who has earned several needs several calls. The count
  // is raised and saved before the chest is given.
  ++claimScoreRewardCounts;
  SaveData_Claimed();
  Give({.name = "EndLessChest", .num = 1}, "bpScoreReward", startPos);
  return true;
}

// --- Paid tiers ------------------------------------------------------------------------------------

bool BattlePassSystem::IsVIP() const {
  return IsOpen() ? _isVip : SaveUtils::GetBool(Consts::SaveKey_BattlePass_Vip, _isVip);
}
bool BattlePassSystem::IsGoldVIP() const {
  return IsOpen() ? _isGoldVip : SaveUtils::GetBool(Consts::SaveKey_BattlePass_GoldVip, _isGoldVip);
}

void BattlePassSystem::BuyVipCB() { GrantTier(_isVip, Consts::SaveKey_BattlePass_Vip); }
void BattlePassSystem::BuyGoldVipCB() { GrantTier(_isGoldVip, Consts::SaveKey_BattlePass_GoldVip); }

// `tier` is the field in memory and `key` its place in the saved game; both must belong to the
// same tier. While the pass is closed, only the key is written, and `IsVIP` and `IsGoldVIP` read
// it from there.
void BattlePassSystem::GrantTier(bool& tier, const char* key) {
  if (IsOpen()) {
    // Must be set before `TryClaimVipFreeItem`, which does nothing without a paid tier.
    tier = true;
    SaveData();
    TryClaimVipFreeItem();
  } else {
    // `LoadData` reads the tier when the pass opens again.
    SaveUtils::SetBool(key, true);
  }
  RefreshViews();
}

}  // namespace tansy

#include "game/events/battle_pass/BattlePassSystem.h"

#include <algorithm>
#include <limits>

#include "base/Converter.h"
#include "base/Guard.h"
#include "base/Log.h"
#include "base/TurnPeriod.h"
#include "engine/assets/Texts.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/economy/packs/OfferConfig.h"
#include "game/events/battle_pass/BattlePassDefinition.h"
#include "game/events/battle_pass/UIPanel_BattlePass.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/ReadFromCloud.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::SaveData::SavedRecord;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

namespace {

struct UtcTicks : Converter<UtcTicks, DateTime> {
  static DateTime From(const Json& json) { return DateTime::FromUtcTicks(json.ToLong()); }
  static Json To(const DateTime& value) { return value.UtcTicks(); }
};

constexpr const char* OtherMonthsKey = "BP_OtherMonths";

void Show(const std::string& panel) { UISystem::Instance().ShowUI(panel, UIShowLayer::TopPopup); }

DateTime StartOfMonth(const DateTime& date) {
  const DateTime utc = date.ToUtc();
  return {utc.Year(), utc.Month(), 1};
}

}  // namespace

/// The fields of the pass in its cloud record. On the device, each field is saved under a key of its own.
MEMBERS_OF(BattlePassMonth, (MonthIndex, As("month")), (lastRefreshDate, As("lastRefresh"), Using<UtcTicks>),
           (_isVip, As("isVip")), (_isGoldVip, As("isGoldVip")), (freeClaimedData, As("freeClaimed"), InText),
           (payClaimedData, As("payClaimed"), InText), (claimScoreRewardCounts, As("claimScoreCounts")),
           (totalScore, As("totalExp")))
DERIVED_MEMBERS_OF(BattlePassSystem, BattlePassMonth, (m_BGType, As("type")), otherMonths_)

// --- Opening ---------------------------------------------------------------------------------------

void BattlePassSystem::InitSystem(const std::function<void()>& showUIBtnCB) {
  RunGuarded("The opening of the battle pass", [&] {
    ChickRemoteBPOpen();
    if (MayOpen()) Open(showUIBtnCB);
  });
}

void BattlePassSystem::ChickRemoteBPOpen() {
  const Json config = OfferConfig::Read("battlepassOpen");
  OfferConfig::TryRead(config, "isOpen", isOpen_RemoteConfig);
  OfferConfig::TryReadDate(config, "openTime", openTime);
}

bool BattlePassSystem::MayOpen() const {
  return isOpen_RemoteConfig && openTime != DateTime::Min && TimerSystem::ServerUtcNow() > openTime &&
         !BattlePassDefinition::DefinitionsDict->Empty();
}

void BattlePassSystem::Open(const std::function<void()>& showUIBtnCB) {
  LoadData();
  if (showUIBtnCB) showUIBtnCB();
  TryRefreshMonthlyDate();
  // Save now, because `LoadData` sets a missing `lastRefreshDate` to the current time. Without saving, this
  // would happen at every start of the game, and the month would never end.
  SaveData();
  WaitForMonthEnd();
}

// --- The month -------------------------------------------------------------------------------------

void BattlePassSystem::WaitForMonthEnd() {
  TimerSystem::Instance()->RemoveTimer(monthEndTimer_);
  monthEndTimer_ =
      TimerSystem::Instance()->AddTimer(TryGetCurrentMonthFinishDate(), [this] { InitSystem(); });
}

bool BattlePassSystem::TryRefreshMonthlyDate() {
  const DateTime now = TimerSystem::ServerUtcNow().ToUtc();
  const auto isNow = [&now](const BattlePassMonth& month) {
    return StartOfMonth(month.lastRefreshDate) == StartOfMonth(now);
  };
  if (isNow(*this)) return false;

  SaveUtils::SetBool("Battlepass_FirstShow", false);
  BattlePassMonth next{.MonthIndex = now.Month() - 1, .lastRefreshDate = now};
  // If the player got a paid tier before their first month of the pass, the tier counts for this first month.
  if (!HasBegun()) {
    next._isVip = _isVip;
    next._isGoldVip = _isGoldVip;
  }
  TurnPeriod<BattlePassMonth>(*this, otherMonths_, std::move(next), isNow);
  SaveData();
  RefreshViews();
  return true;
}

DateTime BattlePassSystem::TryGetCurrentMonthFinishDate() const {
  return StartOfMonth(lastRefreshDate).AddMonths(1);
}

void BattlePassSystem::RefreshViews() {
  UIPanel_BattlePass::RefreshBattlepassScore->RaiseGuarded("A view of the battle pass");
  // Refresh the bag, because the gold tier adds places to it.
  MergeLevelManager::Instance().BagsChanged.Raise();
  RefreshRedDots();
}

void BattlePassSystem::RefreshRedDots() {
  EventManager::ExecuteEvent(Event_RefreshBPRedPoint);
  // The button on the town's screen doesn't listen to the event bus, but to this refresh event.
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", Event_RefreshBPRedPoint);
}

// --- Panels ----------------------------------------------------------------------------------------

void BattlePassSystem::OpenBPPanel() const {
  if (!IsOpen() || GameManager::Instance()->playerData->CurrentExpLevel < BattlePassDefinition::openLv)
    return Show(Consts::UIPanel_LockBattlePass);
  if (IsSpaSeason()) Show(Consts::UIPanel_BattlePass_SpaSeason);
}

void BattlePassSystem::OpenBPVipBuyPanel() const {
  if (IsSpaSeason()) Show(Consts::UIPanel_BuyBattlePass_SpaSeason);
}

void BattlePassSystem::OpenBPTutorPanel() const {
  if (IsSpaSeason()) Show(Consts::UIPanel_TutorBattlepass_SpaSeason);
}

std::string BattlePassSystem::GetBPItemConst() const {
  return IsSpaSeason() ? Consts::UI_BattlePassRankRewardItem_SpaSeason : Consts::UI_BattlePassRankRewardItem;
}

Wording BattlePassSystem::GetBattlePassTitle() const {
  return IsSpaSeason() ? Texts::Get("BP/Season2/Title") : "spring Holiday";
}

// --- The record ------------------------------------------------------------------------------------

void BattlePassSystem::LoadData() {
  ReadSaved();
  loadDataSuccess = true;
}

void BattlePassSystem::ReadSaved() {
  SavedRecord::Load(Consts::SaveKey_BattlePass_MonthIndex, MonthIndex);
  // If there is saved progress, but its `lastRefreshDate` is missing or can't be read, use the current time.
  // The progress then counts for the current month.
  int64_t ticks = TimerSystem::ServerUtcNow().UtcTicks();
  const bool hasDate = SavedRecord::Load(Consts::SaveKey_BattlePass_LastRefreshDate, ticks),
             hasMonth = MonthIndex >= 0;
  if (hasMonth && !hasDate)
    Log::Error(std::string(Consts::SaveKey_BattlePass_LastRefreshDate) +
               " is missing; the saved month of the pass counts as the present one.");
  lastRefreshDate = hasDate || hasMonth ? DateTime::FromUtcTicks(ticks) : DateTime::Min;
  SavedRecord::Load(Consts::SaveKey_BattlePass_Vip, _isVip);
  SavedRecord::Load(Consts::SaveKey_BattlePass_GoldVip, _isGoldVip);
  SavedRecord::Load(Consts::SaveKey_BattlePass_FreeClaimedData, freeClaimedData);
  SavedRecord::Load(Consts::SaveKey_BattlePass_PayClaimedData, payClaimedData);
  SavedRecord::Load(Consts::SaveKey_BattlePass_ClaimScoreCounts, claimScoreRewardCounts);
  SavedRecord::Load(Consts::SaveKey_BattlePass_TotalExp, totalScore);
  SavedRecord::Load(Consts::SaveKey_BattlePass_SkinType, m_BGType);
  SavedRecord::Load(OtherMonthsKey, otherMonths_);
  KeepInBounds();
}

void BattlePassSystem::KeepInBounds() {
  totalScore = std::max(totalScore, 0);
  // Raise the score to that of the highest stage whose reward is claimed, because the player must have
  // reached that stage.
  for (const auto& [stage, definition] : *BattlePassDefinition::DefinitionsDict)
    for (const Claims* const claims : {&freeClaimedData, &payClaimedData})
      if (const bool* const isClaimed = claims->Find(stage - 1); isClaimed && *isClaimed)
        totalScore = std::max(totalScore, definition.allExp);
  // Limit the number of claimed chests, so that `GetScoreProgress` can calculate the points for the next
  // chest without an overflow.
  constexpr int32_t MostChests = std::numeric_limits<int32_t>::max() / stageScores - 1;
  claimScoreRewardCounts = std::clamp(claimScoreRewardCounts, 0, MostChests);
}

void BattlePassSystem::SaveData() const {
  if (IsOpen()) WriteSaved();
}

void BattlePassSystem::WriteSaved() const {
  SaveUtils::SetInt(Consts::SaveKey_BattlePass_MonthIndex, MonthIndex);
  SaveUtils::SetLong(Consts::SaveKey_BattlePass_LastRefreshDate, lastRefreshDate.UtcTicks());
  SaveUtils::SetBool(Consts::SaveKey_BattlePass_Vip, _isVip);
  SaveUtils::SetBool(Consts::SaveKey_BattlePass_GoldVip, _isGoldVip);
  SaveUtils::SetInt(Consts::SaveKey_BattlePass_SkinType, static_cast<int32_t>(m_BGType));
  SavedRecord::Save(OtherMonthsKey, otherMonths_);
  SaveData_Claimed();
  SaveData_TotalExp();
}

void BattlePassSystem::SaveData_Claimed() const {
  SavedRecord::Save(Consts::SaveKey_BattlePass_FreeClaimedData, freeClaimedData);
  SavedRecord::Save(Consts::SaveKey_BattlePass_PayClaimedData, payClaimedData);
  SaveUtils::SetInt(Consts::SaveKey_BattlePass_ClaimScoreCounts, claimScoreRewardCounts);
}

void BattlePassSystem::SaveData_TotalExp() const {
  SaveUtils::SetInt(Consts::SaveKey_BattlePass_TotalExp, totalScore);
}

Json BattlePassSystem::GetSaveDataToFirestore() {
  // While the pass is closed, a newly bought tier is only in the saved game.
  if (!IsOpen()) ReadSaved();
  return WriteRecord(*this);
}

void BattlePassSystem::SetSaveDataFromFirestore(const Json& record) {
  if (!record.IsObject()) return;
  if (!IsOpen()) ReadSaved();
  otherMonths_.clear();
  Osprey::SaveData::ReadFromCloud(*this, record, "the battle pass");
  KeepInBounds();
  WriteSaved();
  if (!IsOpen()) return;
  // If the record from the cloud is from an earlier month, switch to the current month.
  TryRefreshMonthlyDate();
  RefreshViews();
  WaitForMonthEnd();
}

}  // namespace tansy

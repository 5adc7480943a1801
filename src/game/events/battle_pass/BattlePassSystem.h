#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "base/DateTime.h"
#include "base/EnumNames.h"
#include "base/Members.h"
#include "base/OrderedMap.h"
#include "engine/core/SceneObject.h"
#include "engine/text/Wording.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy::Osprey::Timer {
class TimerBase;
}

namespace tansy {

struct Sprite;

enum class BattlePassRewardState : int32_t { NoReward, Lock, UnlockButNotClaimed, Claimed };
ENUM_NAMES(BattlePassRewardState, NoReward, Lock, UnlockButNotClaimed, Claimed)

/// The look of the pass, which each has panels of its own for.
enum class BattlePassSkinType : int32_t { none, springHoliday, spaSeason };
ENUM_NAMES(BattlePassSkinType, none, springHoliday, spaSeason)

/// What the player has made of one month's pass.
struct BattlePassMonth {
  /// From 0 for January; -1 before the first month.
  int32_t MonthIndex = -1;
  /// When it began for this player; unset before the first one.
  DateTime lastRefreshDate;
  bool _isVip = false, _isGoldVip = false;
  /// By `pointIndex`.
  using Claims = OrderedMap<int32_t, bool>;
  Claims freeClaimedData, payClaimedData;
  int32_t claimScoreRewardCounts = 0;
  int32_t totalScore = 0;

  bool HasBegun() const { return lastRefreshDate != DateTime::Min; }

  HAS_MEMBERS(BattlePassMonth)
};

/// The pass of the month: points lead from stage to stage, and each has a reward for everybody and
/// one for those who hold a paid tier. At 00:00 UTC on the first of the month all begins anew. The months
/// before are remembered: a clock that was wrong for a while, ahead or behind, neither ends what the player
/// has bought and earned nor pays for it again.
///
/// Opened once with the game, when the live configuration says so and there are stages. Points that
/// come while it is closed are lost, a tier is kept for the month of the next opening. Panels that show it
/// listen to `UIPanel_BattlePass::RefreshBattlepassScore` and read its state anew.
class BattlePassSystem : public Singleton<BattlePassSystem>, public BattlePassMonth {
 public:
  /// Raised on the event bus when something claimable may have changed.
  static constexpr const char* Event_RefreshBPRedPoint = "RefreshBPRedPoint";
  /// Points beyond the last stage for each endless chest.
  static constexpr int32_t stageScores = 200;
  static constexpr const char* SaveKey_VipWaiting = "BP_IsVipWaiting";
  static constexpr const char* SaveKey_GoldVipWaiting = "BP_IsGoldVipWaiting";

  // --- Opening and the month -----------------------------------------------------------------

  void InitSystem(const std::function<void()>& showUIBtnCB = nullptr);
  /// Whether the pass may be open, and from when.
  void ChickRemoteBPOpen();
  bool IsOpen() const { return loadDataSuccess && MayOpen(); }
  /// Turns to the month that it is now: a new one, or one that goes on. False when it is the present one.
  bool TryRefreshMonthlyDate();
  /// 00:00 UTC on the first of the next month; long past while the pass is closed.
  DateTime TryGetCurrentMonthFinishDate() const;

  // --- Stages and rewards --------------------------------------------------------------------

  /// The last stage that the score has reached; 0 for none.
  int32_t curBPLevel() const;
  int32_t TotalScore() const { return totalScore; }
  void AddBattlePassScore(int32_t addExp);
  /// Leads to the last stage at once.
  void BuySpeedUpPackage();

  /// `pointIndex` is the stage less one, and -1 the gift line above them. Tells the reward, too.
  BattlePassRewardState GetRewardStateInPoint(bool isFree, int32_t pointIndex, MergeRewardItem& reward) const;
  /// The reward's icon flies from `worldPos`. False for what can't be claimed.
  bool TryClaimReward(bool isFree, int32_t pointIndex, Vec3 worldPos);
  /// The paid side of the gift line gives nothing; it is marked for whoever holds a tier.
  void TryClaimVipFreeItem();
  /// Something there can be claimed, by everybody or with a tier.
  bool HasReadyReward(int32_t pointIndex) const;
  /// Whether a stage has something for this player.
  bool HasRewerdCanClaim() const;

  /// Whoever holds the gold tier goes on beyond the last stage.
  bool IsOpenExtraScore() const;
  bool CanClaimScoreReward() const;
  /// Points beyond the last stage, and how many the next chest takes.
  std::pair<int32_t, int32_t> GetScoreProgress() const;
  /// One chest, also when several are due.
  bool TryClaimScoreReward(Vec3 startPos);

  // --- Paid tiers ----------------------------------------------------------------------------

  // As they are saved while the pass is closed: the wallet asks before it is loaded.
  bool IsVIP() const;
  bool IsGoldVIP() const;
  bool IsPay() const { return IsVIP() || IsGoldVIP(); }
  void BuyVipCB();
  void BuyGoldVipCB();

  // --- Panels --------------------------------------------------------------------------------

  /// The pass, or what the player still lacks for it.
  void OpenBPPanel() const;
  void OpenBPVipBuyPanel() const;
  void OpenBPTutorPanel() const;
  /// The template of a stage's row.
  std::string GetBPItemConst() const;
  Wording GetBattlePassTitle() const;

  // --- The record ----------------------------------------------------------------------------

  void LoadData();
  /// Only in an open pass: a closed one has nothing to save.
  void SaveData() const;
  void SaveData_Claimed() const;
  void SaveData_TotalExp() const;
  Json GetSaveDataToFirestore();
  /// Takes what the record has and can be read. The months before are the record's own, too.
  void SetSaveDataFromFirestore(const Json& record);

  bool loadDataSuccess = false;
  BattlePassSkinType m_BGType = BattlePassSkinType::spaSeason;
  bool isOpen_RemoteConfig = true;
  DateTime openTime;

  HAS_MEMBERS(BattlePassSystem)

  // --- Only an earlier game asked for these: BattlePassSystem.Legacy.cpp ----------------------

  /// By the month, or the next look in turn.
  void SetNewSkin();
  BattlePassSkinType GetBPType() const { return m_BGType; }
  void GetMainPageIcon(const std::function<void(std::shared_ptr<const Sprite>)>& callback) const;
  /// Puts the look's icon below this parent, in place of the one before.
  void SetMainPageButtonPic(Ref<Node> parent);
  /// The reward's icon rises from there and fades.
  static void DoGetRewardAnim(const MergeRewardItem& reward, Vec3 startPos);

  Ref<SceneObject> go_mainlineIcon;

 private:
  bool MayOpen() const;
  /// The one look that has panels. It also stands in for those of newer versions, which the cloud may bring.
  bool IsSpaSeason() const { return m_BGType >= BattlePassSkinType::spaSeason; }
  void Open(const std::function<void()>& showUIBtnCB);
  void WaitForMonthEnd();
  void ReadSaved();
  void WriteSaved() const;
  /// What is saved, here or in the cloud, may be damaged.
  void KeepInBounds();
  /// For whoever shows the pass.
  static void TellChange();
  /// Something claimable may have changed.
  static void TellNews();
  /// The first free claim begins the activity, and the last one ends it.
  void TryAnalytics() const;
  void Grant(bool& tier, bool& waitingTier, const char* key, const char* waitingKey);
  /// Gives the tiers that came while the pass was closed to the present month.
  void TakeWaitingTiers();

  /// Months that the player has left; the latest is the last entry.
  std::vector<BattlePassMonth> otherMonths_;
  /// A tier that came while the pass was closed. It belongs to the month in which the pass opens again.
  bool isVipWaiting_ = false, isGoldVipWaiting_ = false;
  std::shared_ptr<Osprey::Timer::TimerBase> monthEnd_;
};

}  // namespace tansy

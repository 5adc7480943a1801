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

/// The look of the pass. Each look has its own panels.
enum class BattlePassSkinType : int32_t { none, springHoliday, spaSeason };
ENUM_NAMES(BattlePassSkinType, none, springHoliday, spaSeason)

/// The player's progress in the pass of one month.
struct BattlePassMonth {
  /// From 0 for January; -1 before the first month.
  int32_t MonthIndex = -1;
  /// When the player first had this month's pass; `DateTime::Min` before the first month.
  DateTime lastRefreshDate;
  bool _isVip = false, _isGoldVip = false;
  /// Whether a reward is claimed, by the stage minus 1; -1 is the gift row.
  using Claims = OrderedMap<int32_t, bool>;
  Claims freeClaimedData, payClaimedData;
  int32_t claimScoreRewardCounts = 0;
  int32_t totalScore = 0;

  bool HasBegun() const { return lastRefreshDate != DateTime::Min; }

  HAS_MEMBERS(BattlePassMonth)
};

/// The battle pass, which begins anew at 00:00 UTC on the first of each month. Points lead from stage to
/// stage. Each stage has a reward for every player and one for players with a paid tier. Past months are
/// kept: if the device's clock was wrong for a while, the player neither loses what they bought and earned
/// nor gets it twice.
///
/// Opened once with the game, if the remote configuration allows it and the table has stages. While the pass
/// is closed, new points are lost, and a paid tier is kept for the month in which the pass opens again.
/// Panels that show the pass listen to `UIPanel_BattlePass::RefreshBattlepassScore` and then read its state
/// again.
class BattlePassSystem : public Singleton<BattlePassSystem>, public BattlePassMonth {
 public:
  /// Raised on the event bus when something claimable may have changed.
  static constexpr const char* Event_RefreshBPRedPoint = "RefreshBPRedPoint";
  /// The points beyond the last stage that each endless chest needs.
  static constexpr int32_t stageScores = 200;
  static constexpr const char* SaveKey_VipWaiting = "BP_IsVipWaiting";
  static constexpr const char* SaveKey_GoldVipWaiting = "BP_IsGoldVipWaiting";

  // --- Opening and the month -----------------------------------------------------------------

  void InitSystem(const std::function<void()>& showUIBtnCB = nullptr);
  /// Reads from the remote configuration whether the pass may open, and from when.
  void ChickRemoteBPOpen();
  bool IsOpen() const { return loadDataSuccess && MayOpen(); }
  /// Starts the current month, or continues it if the player has progress in it. Returns false if the month
  /// has not changed.
  bool TryRefreshMonthlyDate();
  /// Returns 00:00 UTC on the first of the next month. While the pass is closed, the time is long past.
  DateTime TryGetCurrentMonthFinishDate() const;

  // --- Stages and rewards --------------------------------------------------------------------

  /// Returns the last stage that the score has reached; 0 if there is none.
  int32_t curBPLevel() const;
  int32_t TotalScore() const { return totalScore; }
  void AddBattlePassScore(int32_t addExp);
  /// Raises the score to that of the last stage.
  void BuySpeedUpPackage();

  /// Returns the state of a reward, and the reward itself in `reward`. `pointIndex` is the stage minus 1; -1
  /// is the gift row above the first stage.
  BattlePassRewardState GetRewardStateInPoint(bool isFree, int32_t pointIndex, MergeRewardItem& reward) const;
  /// Grants a reward, whose icon flies from `worldPos`. Returns false if it can't be claimed.
  bool TryClaimReward(bool isFree, int32_t pointIndex, Vec3 worldPos);
  /// Marks the paid side of the gift row as claimed if the player has a paid tier. It gives nothing.
  void TryClaimVipFreeItem();
  /// Returns whether the player can claim a reward of the stage `pointIndex + 1`, free or paid.
  bool HasReadyReward(int32_t pointIndex) const;
  /// Returns whether the player can claim a reward of any stage. The gift row doesn't count.
  bool HasRewerdCanClaim() const;

  /// Returns whether the player gets chests for points beyond the last stage. That needs the gold tier and
  /// the score of the last stage.
  bool IsOpenExtraScore() const;
  bool CanClaimScoreReward() const;
  /// Returns the points beyond the last stage, and how many of them the next chest needs.
  std::pair<int32_t, int32_t> GetScoreProgress() const;
  /// Grants a single chest, even if several can be claimed. Returns false if there is none.
  bool TryClaimScoreReward(Vec3 startPos);

  // --- Paid tiers ----------------------------------------------------------------------------

  // While the pass is closed, the saved tiers are returned, because the wallet needs them before the pass is
  // loaded.
  bool IsVIP() const;
  bool IsGoldVIP() const;
  bool IsPay() const { return IsVIP() || IsGoldVIP(); }
  void BuyVipCB();
  void BuyGoldVipCB();

  // --- Panels --------------------------------------------------------------------------------

  /// Opens the pass, or a panel that tells when it opens for the player.
  void OpenBPPanel() const;
  void OpenBPVipBuyPanel() const;
  void OpenBPTutorPanel() const;
  /// Returns the template of a stage's row.
  std::string GetBPItemConst() const;
  Wording GetBattlePassTitle() const;

  // --- The record ----------------------------------------------------------------------------

  void LoadData();
  /// Saves the whole state. Does nothing while the pass is closed.
  void SaveData() const;
  void SaveData_Claimed() const;
  void SaveData_TotalExp() const;
  Json GetSaveDataToFirestore();
  /// Replaces the progress by the cloud's record. Fields that are missing there or can't be read keep their
  /// values, but past months and waiting tiers are then removed.
  void SetSaveDataFromFirestore(const Json& record);

  bool loadDataSuccess = false;
  BattlePassSkinType m_BGType = BattlePassSkinType::spaSeason;
  bool isOpen_RemoteConfig = true;
  DateTime openTime;

  HAS_MEMBERS(BattlePassSystem)

  // --- Defined in BattlePassSystem.Legacy.cpp. Unused by this game. ----------------------------

  /// Chooses the look of the current month. In months without a look, switches to the other one.
  void SetNewSkin();
  BattlePassSkinType GetBPType() const { return m_BGType; }
  void GetMainPageIcon(const std::function<void(std::shared_ptr<const Sprite>)>& callback) const;
  /// Shows the icon of the look below `parent`, in place of the previous icon.
  void SetMainPageButtonPic(Ref<Node> parent);
  /// Lets the reward's icon rise from `startPos` and fade out.
  static void DoGetRewardAnim(const MergeRewardItem& reward, Vec3 startPos);

  Ref<SceneObject> go_mainlineIcon;

 private:
  bool MayOpen() const;
  /// Whether the pass has the only look with panels. Also true for looks of newer versions, which a record
  /// from the cloud can contain.
  bool IsSpaSeason() const { return m_BGType >= BattlePassSkinType::spaSeason; }
  void Open(const std::function<void()>& showUIBtnCB);
  void WaitForMonthEnd();
  void ReadSaved();
  void WriteSaved() const;
  /// Corrects impossible values, since the saved or the cloud's record may be damaged.
  void KeepInBounds();
  /// Refreshes all views of the pass, the bag and the red points.
  static void TellChange();
  /// Refreshes the red points. Called when something may have become claimable.
  static void TellNews();
  /// Reports a free claim to analytics. The first claim starts the activity, the last one ends it.
  void TryAnalytics() const;
  void Grant(bool& tier, bool& waitingTier, const char* key, const char* waitingKey);
  /// Applies the tiers that were granted while the pass was closed to the current month.
  void TakeWaitingTiers();

  /// Past months, the latest last.
  std::vector<BattlePassMonth> otherMonths_;
  /// Tiers granted while the pass was closed. They count for the month in which it opens again.
  bool isVipWaiting_ = false, isGoldVipWaiting_ = false;
  std::shared_ptr<Osprey::Timer::TimerBase> monthEnd_;
};

}  // namespace tansy

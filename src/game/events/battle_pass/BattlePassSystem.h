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

/// The look of the pass, which decides which templates its panels use. Only `spaSeason` has templates.
enum class BattlePassSkinType : int32_t { none, springHoliday, spaSeason };
ENUM_NAMES(BattlePassSkinType, none, springHoliday, spaSeason)

/// The player's progress in the pass of one month.
struct BattlePassMonth {
  /// The month, from 0 for January; -1 if the player has never had a pass.
  int32_t MonthIndex = -1;
  /// When this month's pass began for the player; `DateTime::Min` if the player has never had a pass.
  DateTime lastRefreshDate;
  bool _isVip = false, _isGoldVip = false;
  /// Whether the reward of a stage is claimed. The key is the number of the stage minus 1, or -1 for the gift
  /// row, which is above the first stage.
  using Claims = OrderedMap<int32_t, bool>;
  Claims freeClaimedData, payClaimedData;
  int32_t claimScoreRewardCounts = 0;
  int32_t totalScore = 0;

  bool HasBegun() const { return lastRefreshDate != DateTime::Min; }

  HAS_MEMBERS(BattlePassMonth)
};

/// The battle pass. A new pass begins at 00:00 UTC on the first of each month. The player earns points to
/// reach its stages. Each stage has a reward for every player, and one for players with a paid tier. The
/// progress of past months is kept in case the device's clock was wrong: the player then loses nothing, and
/// gets nothing twice.
///
/// The pass opens when the game starts, if the remote configuration allows it and the table has stages. While
/// it is closed, new points are lost. A tier that is bought meanwhile counts once the pass opens again,
/// unless the next month has begun by then. Panels that show the pass listen to
/// `UIPanel_BattlePass::RefreshBattlepassScore` and then read its state again.
class BattlePassSystem : public Singleton<BattlePassSystem>, public BattlePassMonth {
 public:
  /// Name of the event that is raised on the event bus when rewards may have become claimable or were
  /// claimed.
  static constexpr const char* Event_RefreshBPRedPoint = "RefreshBPRedPoint";
  /// The number of points that the player needs for each chest after the last stage.
  static constexpr int32_t stageScores = 200;

  // --- Opening and the month -----------------------------------------------------------------

  void InitSystem(const std::function<void()>& showUIBtnCB = nullptr);
  /// Reads from the remote configuration whether the pass is allowed to open, and from which date on.
  void ChickRemoteBPOpen();
  bool IsOpen() const { return loadDataSuccess && MayOpen(); }
  /// Starts the current month, or continues it if the player has progress in it. Returns false if the month
  /// has not changed.
  bool TryRefreshMonthlyDate();
  /// Returns when the current month's pass ends: at 00:00 UTC on the first of the next month. The result is
  /// only valid once the pass has been open.
  DateTime TryGetCurrentMonthFinishDate() const;

  // --- Stages and rewards --------------------------------------------------------------------

  /// Returns the last stage that the score has reached; 0 if there is none.
  int32_t curBPLevel() const;
  int32_t TotalScore() const { return totalScore; }
  void AddBattlePassScore(int32_t addExp);
  /// Raises the score to that of the last stage.
  void BuySpeedUpPackage();

  /// Returns the state of a reward, and stores the reward in `reward`. `pointIndex` is the number of the
  /// stage minus 1, or -1 for the gift row above the first stage.
  BattlePassRewardState GetRewardStateInPoint(bool isFree, int32_t pointIndex, MergeRewardItem& reward) const;
  /// Grants a reward, whose icon flies from `worldPos`. Returns false if it can't be claimed.
  bool TryClaimReward(bool isFree, int32_t pointIndex, Vec3 worldPos);
  /// Marks the gift for paid tiers in the row above the first stage as claimed. Grants nothing, because this
  /// gift is only an icon. Does nothing if the player has no paid tier.
  void TryClaimVipFreeItem();
  /// Returns whether the player can claim a reward of the stage `pointIndex + 1`, free or paid.
  bool HasReadyReward(int32_t pointIndex) const;
  /// Returns whether the player can claim a reward of any stage. Ignores the gift row above the first stage.
  bool HasRewerdCanClaim() const;

  /// Returns whether the player gets chests for points beyond the last stage. True if the player has the
  /// gold tier and has reached the last stage.
  bool IsOpenExtraScore() const;
  bool CanClaimScoreReward() const;
  /// Returns how many points the player has earned beyond the last stage, and how many of these points they
  /// must have in total for the next chest: 200 for the first chest, 400 for the second, and so on.
  std::pair<int32_t, int32_t> GetScoreProgress() const;
  /// Grants one of the chests for points beyond the last stage. Returns false if none can be claimed.
  bool TryClaimScoreReward(Vec3 startPos);

  // --- Paid tiers ----------------------------------------------------------------------------

  /// Returns whether the player has the lower paid tier. If the pass is closed or not loaded yet, reads this
  /// from the saved game. The wallet needs the answer before the pass is loaded.
  bool IsVIP() const;
  /// Returns whether the player has the gold tier. If the pass is closed or not loaded yet, reads this from
  /// the saved game.
  bool IsGoldVIP() const;
  bool IsPay() const { return IsVIP() || IsGoldVIP(); }
  void BuyVipCB();
  void BuyGoldVipCB();

  // --- Panels --------------------------------------------------------------------------------

  /// Opens the panel of the pass. If the pass is closed or the player's level is too low, opens
  /// `UIPanel_LockBattlePass` instead, which tells the player why.
  void OpenBPPanel() const;
  void OpenBPVipBuyPanel() const;
  void OpenBPTutorPanel() const;
  /// Returns the name of the template for a stage's row.
  std::string GetBPItemConst() const;
  Wording GetBattlePassTitle() const;

  // --- The record ----------------------------------------------------------------------------

  void LoadData();
  /// Saves the whole state. Does nothing while the pass is closed.
  void SaveData() const;
  void SaveData_Claimed() const;
  void SaveData_TotalExp() const;
  Json GetSaveDataToFirestore();
  /// Replaces the progress by the record from the cloud. Fields that are missing in the record or can't be
  /// read keep their values. The progress of past months and the tiers that were bought while the pass was
  /// closed are always replaced.
  void SetSaveDataFromFirestore(const Json& record);

  bool loadDataSuccess = false;
  BattlePassSkinType m_BGType = BattlePassSkinType::spaSeason;
  bool isOpen_RemoteConfig = true;
  DateTime openTime;

  HAS_MEMBERS(BattlePassSystem)

  // --- Defined in BattlePassSystem.Legacy.cpp. Unused by this game. ----------------------------

  /// Chooses the look of the pass: `springHoliday` in May, `spaSeason` in June. In all other months, each
  /// call switches between these two looks.
  void SetNewSkin();
  BattlePassSkinType GetBPType() const { return m_BGType; }
  void GetMainPageIcon(const std::function<void(std::shared_ptr<const Sprite>)>& callback) const;
  /// Replaces the icon on the button of the pass by that of the current look. `parent` is the icon's parent.
  void SetMainPageButtonPic(Ref<Node> parent);
  /// Shows the reward's icon, which rises from `startPos` and fades out.
  static void DoGetRewardAnim(const MergeRewardItem& reward, Vec3 startPos);

  Ref<SceneObject> go_mainlineIcon;

 private:
  bool MayOpen() const;
  /// Whether the pass has the look `spaSeason`, the only one with panels. Also true for unknown looks, which
  /// a record from a newer version can contain.
  bool IsSpaSeason() const { return m_BGType >= BattlePassSkinType::spaSeason; }
  void Open(const std::function<void()>& showUIBtnCB);
  void WaitForMonthEnd();
  void ReadSaved();
  void WriteSaved() const;
  /// Corrects an impossible score or number of claimed chests. Called after loading, because the saved record
  /// may be damaged.
  void KeepInBounds();
  /// Refreshes all views of the pass, and the red dots that mark claimable rewards. Also refreshes the bag
  /// beside the board, because the gold tier adds places to it.
  static void RefreshViews();
  /// Refreshes the red dots that mark claimable rewards.
  static void RefreshRedDots();
  /// Reports the claim of a free reward to analytics. The first claim is also reported as the start of the
  /// activity. The end is reported when the player has claimed as many free rewards as there are stages.
  void TryAnalytics() const;
  void GrantTier(bool& tier, const char* key);

  /// The progress of past months, the latest last.
  std::vector<BattlePassMonth> otherMonths_;
  std::shared_ptr<Osprey::Timer::TimerBase> monthEndTimer_;
};

}  // namespace tansy

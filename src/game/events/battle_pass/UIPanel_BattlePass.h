#pragma once

#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class BattlePassRankRewardItem;
class UIDrag_GoldReward;
class UI_RewardItem;

/// The panel of the battle pass: the player's progress, the stages with a row of gifts above them, and a
/// basket with chests for points beyond the last stage. Each look of the pass has its own template. The panel
/// refreshes whenever the pass changes, also when a new month begins while it is open.
class UIPanel_BattlePass : public UIPanelBase {
 public:
  /// The height of a stage's row.
  static constexpr int32_t height = 210;

  Ref<Text> t_Title;
  Ref<Button> btn_ShowTutor, btn_Exit;

  /// The scroll view of the stages.
  Ref<SceneObject> scrollView;
  /// The list of the stages, a component of the scroll view's content.
  Ref<UIDrag_GoldReward> wrapContent;
  /// The picture of the grand prize, at the end of the list.
  Ref<Rect> rect_GrandPrize;
  /// The grand prize itself: the last stage's reward for players with a paid tier.
  Ref<UI_RewardItem> grandPrize;

  /// The number of the next stage, the progress towards it as "3/5", and the time left.
  Ref<Text> t_NextRank, t_ExpNum, t_CountDownTime;
  Ref<Slider> slider;
  /// The place to which the icons of new points fly.
  Ref<Node> trans_ScoreTarget;

  Ref<Button> btn_Buy;
  Ref<Text> t_Buy;
  Ref<BattlePassRankRewardItem> topSendItem;

  // The basket in which the player claims chests for points beyond the last stage. `scoreLock` is shown until
  // the player has the gold tier and has reached the last stage.
  Ref<SceneObject> scoreLock;
  Ref<Text> t_UnlockScoreDesc, t_ExtraScore;
  Ref<Slider> slider_ExtraScore;
  Ref<Button> btn_ClaimScoreReward;
  /// Shown in place of `btn_Buy` while a chest can be claimed.
  Ref<SceneObject> canClaimScore;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void RefreshView();
  void CheckShowScoreReward();
  void RefreshTopSendItem();
  void RefreshLanguage();
  /// Returns the index of the first row with a claimable reward, or of the last reached stage if there is
  /// none.
  int32_t GetCurrentCanCollectRealIndex() const;

  static Ref<BattlePassRankRewardItem> CreateItem(const std::string& name, const Ref<Node>& parent);
  static void RefreshItem(const Ref<BattlePassRankRewardItem>& row, int32_t index);

  HAS_MEMBERS(UIPanel_BattlePass)

  /// Raised when the score, the paid tiers or the month have changed. Views of the pass then refresh.
  static inline RunState<Multicast<>> RefreshBattlepassScore;

  // --- Unused by this game. --------------------------------------------------------------------

  /// The y of the list's lower end. Its upper end is at 0.
  float StartPosY = 0;
  void HintBuy() {}
  void DestoryItem(const std::string& name, const Ref<BattlePassRankRewardItem>& row);
  void CreateItemAsync(const std::string& /*name*/, const Ref<Node>& /*parent*/) {}

 private:
  void MakeLadder();
  void ShowLevel();
  void ShowGrandPrize();
  void ShowTimeLeft();
  void ClaimBasket();
};

}  // namespace tansy

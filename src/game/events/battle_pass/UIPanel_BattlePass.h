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

/// The pass of the month: how far the player is, the gift line, the ladder of stages, and the baskets
/// that wait beyond it. Each look of the pass has its own template. What it shows it reads anew
/// whenever the pass tells of a change, also when a new month begins under the player's eyes.
class UIPanel_BattlePass : public UIPanelBase {
 public:
  /// Of a stage's row.
  static constexpr int32_t height = 210;

  Ref<Text> t_Title;
  Ref<Button> btn_ShowTutor, btn_Exit;

  /// The ladder's view, and the list on its content.
  Ref<SceneObject> scrollView;
  Ref<UIDrag_GoldReward> wrapContent;

  /// The next stage, and how near it is.
  Ref<Text> t_NextRank, t_ExpNum, t_CountDownTime;
  Ref<Slider> slider;
  /// Points fly there.
  Ref<Node> trans_ScoreTarget;

  Ref<Button> btn_Buy;
  Ref<Text> t_Buy;
  Ref<BattlePassRankRewardItem> topSendItem;

  // Baskets for points beyond the last stage.
  Ref<SceneObject> scoreLock;
  Ref<Text> t_UnlockScoreDesc, t_ExtraScore;
  Ref<Slider> slider_ExtraScore;
  Ref<Button> btn_ClaimScoreReward;
  /// A basket waits. It takes the place of the button that sells tiers.
  Ref<SceneObject> canClaimScore;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void RefreshView();
  void CheckShowScoreReward();
  void RefreshTopSendItem();
  void RefreshLanguage();
  /// The first row with something to claim, else that of the last stage that is reached.
  int32_t GetCurrentCanCollectRealIndex() const;

  static Ref<BattlePassRankRewardItem> CreateItem(const std::string& name, const Ref<Node>& parent);
  static void RefreshItem(const Ref<BattlePassRankRewardItem>& row, int32_t index);

  HAS_MEMBERS(UIPanel_BattlePass)

  /// Raised when score, tiers or the month have changed: whoever shows the pass draws it anew.
  static inline RunState<Multicast<>> RefreshBattlepassScore;

  // --- Only an earlier game asked for these ---------------------------------------------------

  /// The lower end of the ladder, from its upper one.
  float StartPosY = 0;
  void HintBuy() {}
  void DestoryItem(const std::string& name, const Ref<BattlePassRankRewardItem>& row);
  void CreateItemAsync(const std::string& /*name*/, const Ref<Node>& /*parent*/) {}

 private:
  void MakeLadder();
  void ShowLevel();
  void ShowTimeLeft();
  void ClaimBasket();
};

}  // namespace tansy

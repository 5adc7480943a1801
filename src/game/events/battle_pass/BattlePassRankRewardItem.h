#pragma once

#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/RecyclingView.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Particles;

/// A row of the battle pass: the number of a stage, its reward for every player, and its reward for paid
/// tiers. Also used for the gift row above the first stage.
class BattlePassRankRewardItem : public RecyclingCell {
 public:
  /// The backgrounds for a locked, a claimable and a claimed reward, in this order.
  std::vector<Ref<SceneObject>> vipBgs;
  Ref<Button> btn_VipClaim;
  Ref<Text> t_VipClaim;
  /// The parent of the icon of the reward for paid tiers.
  Ref<Node> vipItemTran;
  /// The amount of the reward for paid tiers: `t_VipCount` below the icon while the reward is locked,
  /// `t_VipCount_Ready` beside the icon while it can be claimed.
  Ref<Text> t_VipCount, t_VipCount_Ready;
  Ref<SceneObject> iconVIP_Got;
  /// Contains the icon of the reward for paid tiers, and `t_VipCount`. Moves aside while `btn_VipClaim` is
  /// shown.
  Ref<Rect> vipReward;
  Ref<Particles> vipSparkles;
  /// Shown if the player has no paid tier.
  Ref<SceneObject> icon_Lock;
  Ref<Button> btn_VipTips;
  /// A bubble that explains how to get the reward. It closes when the player touches anything else.
  Ref<SceneObject> go_VipTips;
  Ref<Text> t_VipTips;

  std::vector<Ref<SceneObject>> freeBgs;
  Ref<Button> btn_FreeClaim;
  Ref<Text> t_FreeClaim;
  Ref<Node> freeItemTran;
  Ref<Text> t_FreeCount, t_FreeCount_Ready;
  Ref<SceneObject> iconFree_Got;
  Ref<Rect> freeReward;
  Ref<Particles> freeSparkles;
  Ref<Button> btn_freeTips;
  Ref<SceneObject> go_freeTips;
  Ref<Text> t_freeTips;

  // The line that joins the stages. It has three kinds of segments: top for the gift row, bottom for the last
  // stage, and middle for all others. The objects with "Slider" in their names are shown once the segment is
  // reached.
  Ref<SceneObject> go_top, go_topSlider, go_bottom, go_bottomSlider, go_middle, go_middleSlider;
  /// The backgrounds of the stage's number. Their names are reversed: `unlock` is shown before the stage is
  /// reached, `lock` afterwards.
  Ref<SceneObject> centerIndexBg_unlock, centerIndexBg_lock;
  Ref<Text> t_CenterIndex, t_CenterIndex_N;
  Ref<SceneObject> go_middleStar;
  /// Colours the line from the top of the row down to the stage's number. Shown only at the first stage that
  /// the player has not reached yet.
  Ref<SceneObject> firstLockItem;

  /// Connects the buttons. Called once, after the row was created.
  void InitItem();
  /// Shows the stage `index + 1`.
  void RefreshItemBySlider(int32_t index);
  /// Shows the gift row above the first stage.
  void RefreshTopSendItem();
  /// Updates the row to the current state of the pass.
  void RefreshItem();

  void GetBattlePassReward_Free();
  void GetBattlePassReward_VIP();
  void ShowFreeTips();
  void ShowVIPTips();

  /// The number of the stage minus 1; -1 for the gift row above the first stage.
  int32_t curIndex = -1;
  BattlePassRewardState freeItemState_BP = BattlePassRewardState::NoReward;
  BattlePassRewardState vipItemState_BP = BattlePassRewardState::NoReward;

  HAS_MEMBERS(BattlePassRankRewardItem)

 private:
  /// The widgets of one side of the row, free or paid.
  struct Side {
    bool isFree;
    BattlePassRewardState& state;
    IconSlot& icon;
    const std::vector<Ref<SceneObject>>& backgrounds;
    const Ref<Button>& claim;
    const Ref<Node>& place;
    const Ref<Text>&count, &countWhenReady;
    const Ref<SceneObject>& tick;
    const Ref<Rect>& reward;
    const Ref<Particles>& sparkles;
  };
  Side FreeSide();
  Side VipSide();

  void SetupInfomation();
  void SetUp(const Side& side);
  void SwitchState();
  void RefreshFreeState(BattlePassRewardState state) { Draw(FreeSide(), state); }
  void RefreshVipState(BattlePassRewardState state);
  static void Draw(const Side& side, BattlePassRewardState state);
  void RefreshLockPos();
  void Claim(const Side& side);

  IconSlot freeItem, vipItem;
};

}  // namespace tansy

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

/// A stage in the ladder of the pass: what it gives to everybody, its number, and what a paid tier
/// adds. The gift line above the ladder is one, too.
class BattlePassRankRewardItem : public RecyclingCell {
 public:
  /// For what lies ahead, is ready and is taken.
  std::vector<Ref<SceneObject>> vipBgs;
  Ref<Button> btn_VipClaim;
  Ref<Text> t_VipClaim;
  /// Holds the reward's icon.
  Ref<Node> vipItemTran;
  /// Below the icon, and beside it while the button to claim it lies there.
  Ref<Text> t_VipCount, t_VipCount_Ready;
  Ref<SceneObject> iconVIP_Got;
  /// The reward with its count, hung up at the cell's upper edge, and the joy of a claim.
  Ref<Rect> vipReward;
  Ref<Particles> vipSparkles;
  /// The player has no paid tier.
  Ref<SceneObject> icon_Lock;
  Ref<Button> btn_VipTips;
  /// Says how to get there. A `PanelTipScale` closes it.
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

  // The ladder's line, each part with what is reached of it: it begins below the gift line, goes on
  // through the stages and ends at the last one.
  Ref<SceneObject> go_top, go_topSlider, go_bottom, go_bottomSlider, go_middle, go_middleSlider;
  /// The stage's number, ahead and reached.
  Ref<SceneObject> centerIndexBg_unlock, centerIndexBg_lock;
  Ref<Text> t_CenterIndex, t_CenterIndex_N;
  Ref<SceneObject> go_middleStar;
  /// The line leads on to this stage, which is the next one.
  Ref<SceneObject> firstLockItem;

  /// Once for each row.
  void InitItem();
  /// Shows the stage after as many others.
  void RefreshItemBySlider(int32_t index);
  /// Shows the gift line.
  void RefreshTopSendItem();
  /// As the pass has it now.
  void RefreshItem();

  void GetBattlePassReward_Free();
  void GetBattlePassReward_VIP();
  void ShowFreeTips();
  void ShowVIPTips();

  /// The stage less one, and -1 for the gift line.
  int32_t curIndex = -1;
  BattlePassRewardState freeItemState_BP = BattlePassRewardState::NoReward;
  BattlePassRewardState vipItemState_BP = BattlePassRewardState::NoReward;

  HAS_MEMBERS(BattlePassRankRewardItem)

 private:
  /// The same widgets on either side of the row.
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

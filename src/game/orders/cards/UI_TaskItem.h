#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/layout/Layout.h"
#include "game/orders/cards/TaskItemNPCAnim.h"
#include "game/orders/cards/UI_TaskItem_Item.h"
#include "game/orders/customers/TaskOrder.h"

namespace tansy {

class UIPanel_Merge;

/// The card of an open order above the board: the customer behind the counter, what they need and pay, and
/// the button that hands in the order. The board's screen creates it, sets its order, and updates it after
/// changes on the board.
class UI_TaskItem : public Component {
 public:
  /// Whether an order is being handed in. The board's buttons are blocked during this time.
  static inline RunState<bool> InFinishingTaskTween;

  TaskOrderRef taskOrder;
  Ref<UIPanel_Merge> uIPanel_Merge;

  /// The two layouts of the card, of which only one is active. `commonTaskRoot` shows an order;
  /// `levelUpTaskRoot` tells the player that new orders come with the next level.
  Ref<SceneObject> commonTaskRoot, levelUpTaskRoot;
  Ref<Text> t_UnlockLv, t_LvUpDesc;
  /// The button on `levelUpTaskRoot`. Leads to the town, where the player gains experience.
  Ref<Button> btn_ToLvUp;

  /// The slots that show the needed items.
  std::vector<Ref<UI_TaskItem_Item>> taskItems;
  /// Names of the templates that the slots in `taskItems` show; empty for a hidden slot.
  std::array<std::string, 3> prefabNameArray;
  /// The customer's name, or what they say about the order. Hidden while `btn_finish` is shown in its place.
  Ref<Text> t_CustomerName;
  /// What the customer says about the order, shown beside the needed item while `t_CustomerName` is hidden.
  /// Orders for several items have no room for it.
  Ref<Text> t_Words;
  Ref<Button> btn_finish;
  Ref<Text> lbl_finish;
  /// A frame around the card, shown if the order can be handed in.
  Ref<SceneObject> readyBg;

  /// For each reward, the object that contains its icon and count. Hidden if the order has fewer rewards.
  std::vector<Ref<SceneObject>> reward_Containers;
  /// The parent of each reward's icon.
  std::vector<Ref<Node>> tran_ItemRoots;
  /// The count of each reward.
  std::vector<Ref<Text>> t_RewardNum;
  /// For each node in `tran_ItemRoots`, the name of the template that it shows as the reward's icon.
  OrderedMap<Ref<Node>, std::string> saveRewardDic;
  /// The background of the rewards, shown if there are exactly two.
  Ref<SceneObject> bg_2;

  /// The background of the card for a special order: one that pays more, but is only open during the order
  /// rush, a limited time once a day.
  Ref<SceneObject> frenzy_ItemBg;
  /// The time that is left to hand in the special order of an order rush.
  Ref<Text> t_FrenzyLeftTime;
  /// Badges for the difficulty of the order, indexed by `TaskOrder::difficulty`. At most one is shown.
  std::vector<Ref<SceneObject>> difficultyBadges;
  /// Shown if the order also pays extra boxes, because of an order rush or a buff on the board.
  Ref<SceneObject> extraBoxRoot;
  Ref<Node> extraBoxsParent;
  Ref<Text> t_ExtraRewardNum;
  std::string saveExtraRewardName;
  Ref<SceneObject> saveExtraRewardItem;

  Ref<Node> figureRoot;
  std::string lastFigureNpc;
  Ref<SceneObject> lastFigureView;
  Ref<TaskItemNPCAnim> taskItemNPCAnim;

  Ref<LayoutElement> layoutElement;
  Ref<Rect> rectTran;
  /// The scale of the customer: 1 on a short phone, and more if there is room above the cards.
  float customerScale = 1;

  void OnCreate() override;
  void OnDispose() override;

  /// Sets the order that the card shows. `index` is its position in the list of open orders, from 0: when the
  /// board opens, the customers enter in this sequence. `firstEnter` is true if the board has just opened.
  void SetData(TaskOrderRef order, Ref<UIPanel_Merge> panel, int32_t index, bool firstEnter);
  void RefreshUI();
  bool IsCompleteTask() const { return taskOrder && taskOrder->isCompleteAll; }
  Vec3 GetCompleteBtnPos() const { return btn_finish->GetNode().Position(); }
  void HideFinishBtn();
  void OnButtonClick();

  /// Updates the time that is left to hand in the special order of an order rush. Called once a second.
  void UpdateFrenzyOrderTime();
  /// Updates the extra boxes that the order pays, and the badge for its difficulty. Called once a second.
  void UpdateExtraRewardTime();

  HAS_MEMBERS(UI_TaskItem)

 private:
  /// An item that the order needs, and whether the player has it.
  struct Need {
    std::string name;
    bool isThere = false;
  };
  /// Counts the needed items that the player has, updates the order's `isCompleteAll` and `isCompletePart`,
  /// and returns the needed items.
  std::vector<Need> CheckNeeds();
  /// Whether the order can be handed in. Always false for the card that only announces new orders for the
  /// next level, although it needs no items.
  bool CanFinish() const { return IsCompleteTask() && taskOrder->orderType != TaskOrderType::levelUp; }

  void ShowFigure();
  void ShowRewards();
  void ShowNeeds(const std::vector<Need>& needs);
  void ShowFinishBtn();
  static Routine FinishOrder(Ref<UI_TaskItem> card);
};

}  // namespace tansy

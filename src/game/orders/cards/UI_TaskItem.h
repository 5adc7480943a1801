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

  /// `commonTaskRoot` shows an order, `levelUpTaskRoot` announces that new orders come with the next level.
  /// Only one of them is active.
  Ref<SceneObject> commonTaskRoot, levelUpTaskRoot;
  Ref<Text> t_UnlockLv, t_LvUpDesc;
  /// Leads to the town, where the player gains experience.
  Ref<Button> btn_ToLvUp;

  /// The slots for needed items.
  std::vector<Ref<UI_TaskItem_Item>> taskItems;
  /// Names of the templates that the slots in `taskItems` show; empty for a hidden slot.
  std::array<std::string, 3> prefabNameArray;
  Ref<Text> t_CustomerName;
  /// What the customer says, shown beside a single needed item while the button covers the usual place of the
  /// text.
  Ref<Text> t_Words;
  Ref<Button> btn_finish;
  Ref<Text> lbl_finish;
  /// The frame around a card that can be handed in.
  Ref<SceneObject> readyBg;

  /// The container of each reward.
  std::vector<Ref<SceneObject>> reward_Containers;
  /// The parent of each reward's icon.
  std::vector<Ref<Node>> tran_ItemRoots;
  /// The count of each reward.
  std::vector<Ref<Text>> t_RewardNum;
  /// Name of the template that each icon shows, by the icon's parent from `tran_ItemRoots`.
  OrderedMap<Ref<Node>, std::string> saveRewardDic;
  /// The background for exactly two rewards.
  Ref<SceneObject> bg_2;

  /// The background of a special order.
  Ref<SceneObject> frenzy_ItemBg;
  /// The time that is left for a special order.
  Ref<Text> t_FrenzyLeftTime;
  /// Each difficulty has a badge and marks on it. The badge of the lowest difficulty is only shown behind an
  /// extra box. An extra box hides all marks.
  std::vector<Ref<SceneObject>> difficultyBadges, difficultyMarks;
  /// Shown if the order also pays extra boxes.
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

  /// Sets the order. `index` is the index of the card in the strip. `firstEnter` is true if the board has
  /// just opened.
  void SetData(TaskOrderRef order, Ref<UIPanel_Merge> panel, int32_t index, bool firstEnter);
  void RefreshUI();
  bool IsCompleteTask() const { return taskOrder && taskOrder->isCompleteAll; }
  Vec3 GetCompleteBtnPos() const { return btn_finish->GetNode().Position(); }
  void HideFinishBtn();
  void OnButtonClick();

  /// Updates the time that is left for a special order. Called once a second.
  void UpdateFrenzyOrderTime();
  /// Updates the extra boxes and the badge of the difficulty. Called once a second.
  void UpdateExtraRewardTime();

  HAS_MEMBERS(UI_TaskItem)

 private:
  /// A needed item, and whether it is there.
  struct Need {
    std::string name;
    bool isThere = false;
  };
  /// Updates how complete the order is, and returns the needed items.
  std::vector<Need> CheckNeeds();
  /// Whether the order can be handed in. The announcement of orders for the next level can't be, although it
  /// needs nothing.
  bool CanFinish() const { return IsCompleteTask() && taskOrder->orderType != TaskOrderType::levelUp; }

  void ShowFigure();
  void ShowRewards();
  void ShowNeeds(const std::vector<Need>& needs);
  void ShowFinishBtn();
  static Routine Finish(Ref<UI_TaskItem> card);
};

}  // namespace tansy

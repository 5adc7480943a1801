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

  /// The parts of the card for an order, and for the announcement that new orders come with the next level.
  /// Only one of them is shown.
  Ref<SceneObject> commonTaskRoot, levelUpTaskRoot;
  Ref<Text> t_UnlockLv, t_LvUpDesc;
  /// Leads to the town, where the player gains experience.
  Ref<Button> btn_ToLvUp;

  /// The needed items, and the names of the templates that show them; empty for a hidden slot.
  std::vector<Ref<UI_TaskItem_Item>> taskItems;
  std::array<std::string, 3> prefabNameArray;
  Ref<Text> t_CustomerName;
  /// The customer's words beside a single needed item, shown while the button covers their usual place.
  Ref<Text> t_Words;
  Ref<Button> btn_finish;
  Ref<Text> lbl_finish;
  /// The frame around a card that can be handed in.
  Ref<SceneObject> readyBg;

  /// For each reward: its container, the parent of its icon, and its count.
  std::vector<Ref<SceneObject>> reward_Containers;
  std::vector<Ref<Node>> tran_ItemRoots;
  std::vector<Ref<Text>> t_RewardNum;
  /// By the parent of the icon: the name of the template that is shown there.
  OrderedMap<Ref<Node>, std::string> saveRewardDic;
  /// The background for exactly two rewards.
  Ref<SceneObject> bg_2;

  /// The background of a special order, and the time that is left for it.
  Ref<SceneObject> frenzy_ItemBg;
  Ref<Text> t_FrenzyLeftTime;
  /// For each difficulty, the badge and the marks on it. The badge of the lowest difficulty is only shown
  /// behind an extra box; a box also hides the marks.
  std::vector<Ref<SceneObject>> difficultyBadges, difficultyMarks;
  /// The extra boxes that the order pays.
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

  /// `index` is the index of the card in the strip. `firstEnter` is true if the board has just opened.
  void SetData(TaskOrderRef order, Ref<UIPanel_Merge> panel, int32_t index, bool firstEnter);
  void RefreshUI();
  bool IsCompleteTask() const { return taskOrder && taskOrder->isCompleteAll; }
  Vec3 GetCompleteBtnPos() const { return btn_finish->GetNode().Position(); }
  void HideFinishBtn();
  void OnButtonClick();

  // Both are called once a second.
  void UpdateFrenzyOrderTime();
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
  /// The card that announces orders for the next level needs nothing, but can't be handed in.
  bool CanFinish() const { return IsCompleteTask() && taskOrder->orderType != TaskOrderType::levelUp; }

  void ShowFigure();
  void ShowRewards();
  void ShowNeeds(const std::vector<Need>& needs);
  void ShowFinishBtn();
  static Routine Finish(Ref<UI_TaskItem> card);
};

}  // namespace tansy

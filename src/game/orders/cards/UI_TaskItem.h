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

/// The card of one open order above the board: the customer behind his counter, what he wants
/// and what he pays, and the button that hands it in. The board's screen makes it, binds it to
/// the order and has it drawn again when something on the board has changed.
class UI_TaskItem : public Component {
 public:
  /// While an order is handed in the board's buttons rest.
  static inline RunState<bool> InFinishingTaskTween;

  TaskOrderRef taskOrder;
  Ref<UIPanel_Merge> uIPanel_Merge;

  /// What the card shows of an order, and in its place that the next ones come with a level.
  Ref<SceneObject> commonTaskRoot, levelUpTaskRoot;
  Ref<Text> t_UnlockLv, t_LvUpDesc;
  /// Leads to town, where experience is won.
  Ref<Button> btn_ToLvUp;

  /// The wanted things, and the names under which they are shown; empty for a hidden place.
  std::vector<Ref<UI_TaskItem_Item>> taskItems;
  std::array<std::string, 3> prefabNameArray;
  Ref<Text> t_CustomerName;
  /// What a visitor says stands beside the thing that he wants, since the button takes its usual place.
  Ref<Text> t_Words;
  Ref<Button> btn_finish;
  Ref<Text> lbl_finish;
  /// Around a card that can be handed in.
  Ref<SceneObject> readyBg;

  /// For each reward: its place, that of its icon, and its count.
  std::vector<Ref<SceneObject>> reward_Containers;
  std::vector<Ref<Node>> tran_ItemRoots;
  std::vector<Ref<Text>> t_RewardNum;
  /// The names of the icons at those places.
  OrderedMap<Ref<Node>, std::string> saveRewardDic;
  /// Behind exactly two rewards.
  Ref<SceneObject> bg_2;

  /// The special order of a rush, and how long it lasts.
  Ref<SceneObject> frenzy_ItemBg;
  Ref<Text> t_FrenzyLeftTime;
  /// For each difficulty a badge. The first shows only behind a box; on the others a mark makes room for it.
  std::vector<Ref<SceneObject>> difficultyBadges, difficultyMarks;
  /// The boxes that an order pays on top.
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
  /// 1 on a short phone; the board screen raises it where there is room above the cards.
  float customerScale = 1;

  void OnCreate() override;
  void OnDispose() override;

  /// `index` is the card's place in the list; `firstEnter` when the board has just opened.
  void SetData(TaskOrderRef order, Ref<UIPanel_Merge> panel, int32_t index, bool firstEnter);
  void RefreshUI();
  bool IsCompleteTask() const { return taskOrder && taskOrder->isCompleteAll; }
  Vec3 GetCompleteBtnPos() const { return btn_finish->GetNode().Position(); }
  void HideFinishBtn();
  void OnButtonClick();

  // Once a second.
  void UpdateFrenzyOrderTime();
  void UpdateExtraRewardTime();

  HAS_MEMBERS(UI_TaskItem)

 private:
  /// One wanted thing, and whether it is there.
  struct Need {
    std::string name;
    bool isThere = false;
  };
  /// Finds out how far the order is.
  std::vector<Need> CheckNeeds();
  /// The order that waits for the next level wants nothing, and can't be handed in for it.
  bool CanFinish() const { return IsCompleteTask() && taskOrder->orderType != TaskOrderType::levelUp; }

  void ShowFigure();
  void ShowRewards();
  void ShowNeeds(const std::vector<Need>& needs);
  void ShowFinishBtn();
  static Routine Finish(Ref<UI_TaskItem> card);
};

}  // namespace tansy

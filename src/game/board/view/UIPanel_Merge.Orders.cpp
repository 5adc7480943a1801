// The part of `UIPanel_Merge` that controls the strip of cards above the board: first the reward box, the
// story's card and the daily goals, then the cards of the open orders.

#include "game/board/view/UIPanel_Merge.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/core/Screen.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/board/AroundBoard.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/orders/cards/SmoothTweenScrollRectExtend.h"
#include "game/orders/cards/UI_TaskItem.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/tools/UI_NotchAdapter.h"

namespace tansy {

namespace {

/// Heights of the screen on a short and on a long phone, in the units in which the interface is laid out.
constexpr float ShortPhone = 1920, LongPhone = 2320;
/// Scale of the customers on the order cards on a long phone. On a short phone, it is 1.
constexpr float LargestCustomer = 1.6f;

/// Returns how close the screen's height is to that of a long phone: from 0 for a short phone to 1 for a long
/// phone. `moreHeight` is the difference between the screen's height and `ShortPhone`.
float NearnessToLongPhone(float moreHeight) { return std::min(moreHeight / (LongPhone - ShortPhone), 1.0f); }

/// Returns the sort key of an order card in the strip. The special order of the daily event "order rush"
/// comes first, then orders for which the player has all items, then orders for which they have some, then
/// all others.
int PlaceOf(const Ref<UI_TaskItem>& card) {
  const TaskOrderRef& order = card->taskOrder;
  if (!order) return 4;
  if (order->orderType == TaskOrderType::frenzy) return 0;
  return order->isCompleteAll ? 1 : order->isCompletePart ? 2 : 3;
}

}  // namespace

void UIPanel_Merge::FitOrders() {
  constexpr float roomAbove = 2200, largest = 0.74f;
  const float height = GetRect()->Size().y;
  const float more = std::max(height - ShortPhone, 0.0f);
  if (!taskScrollview || std::exchange(moreHeight_, more) == more) return;
  const Ref<Rect> strip = taskScrollview->GetRect();
  if (stripOfShortPhone_ == Vec2(0, 0)) stripOfShortPhone_ = strip->Size() * strip->LocalScale().x;
  const float scale = glm::mix(stripOfShortPhone_.y / strip->Size().y, largest, NearnessToLongPhone(more));
  strip->SetLocalScale(scale);
  // On a long phone, the strip is below the buttons at the top of the screen, so it gets the full width. On a
  // short phone, it has to leave room for them.
  const float notch = UI_NotchAdapter::GetNotchVector().y / Screen::PixelsPerUnit();
  const bool isBelowButtons = height - notch >= roomAbove;
  strip->SetSize(Axis::Horizontal, (isBelowButtons ? GetRect()->Size().x : stripOfShortPhone_.x) / scale);
  if (Village) Village->SetActive(height >= LongPhone);
  isMapChanged_ = true;
}

void UIPanel_Merge::ResetTaskItem() {
  // Creates no cards while the board is closed or an order is being handed in, since the player wouldn't see
  // the new customers arrive. This function is called again when the board opens and after the hand-in.
  if (!grid_Task || !Object().ActiveInScene() || *UI_TaskItem::InFinishingTaskTween) return;
  const AssetSystem& assets = AssetSystem::Instance();
  if (!uI_NewDailyTask) uI_NewDailyTask = Around->makeGoalsCard(grid_Task);
  currentTaskList.clear();
  for (const TaskOrderRef& order : TaskOrderSystem::Instance().currentList) {
    if (!order->taskItemGO)
      if (const Ref<SceneObject> card = assets.Instantiate(Consts::UI_TaskItem, grid_Task))
        order->taskItemGO = card->Get<UI_TaskItem>();
    if (!order->taskItemGO) continue;
    order->taskItemGO->Object().SetActive(true);
    order->taskItemGO->SetData(order, this, static_cast<int32_t>(currentTaskList.size()), firstEnter);
    currentTaskList.push_back(order->taskItemGO);
  }
  RefreshTaskTween();
}

void UIPanel_Merge::RefreshTaskTween() {
  if (*UI_TaskItem::InFinishingTaskTween || !smoothTweenTask) return;
  std::erase_if(currentTaskList, [](const Ref<UI_TaskItem>& card) { return !card; });
  // Updates the cards before sorting them, since `RefreshUI` finds out which of the needed items the player
  // has, and `PlaceOf` depends on this.
  for (const Ref<UI_TaskItem>& card : currentTaskList) {
    card->customerScale = glm::mix(1.0f, LargestCustomer, NearnessToLongPhone(moreHeight_));
    card->RefreshUI();
  }
  std::ranges::stable_sort(currentTaskList, {}, PlaceOf);

  SmoothTweenScrollRectExtend::Cards cards;
  const auto add = [&cards](const Ref<SmoothTweenItem>& card) {
    if (card) cards.push_back(card);
  };
  if (RewardBoxManager::Instance().HasItemNeedShow()) add(smoothTweenItem_Spawn);
  if (Around->canBuild()) {
    // The customers move aside for the story's card. A tap that was meant for one of them must not leave the
    // board.
    if (Btn_TaskComplete && !Btn_TaskComplete->Object().ActiveSelf()) storyRest_.Begin();
    add(smoothTweenItem_TaskComplete);
  }
  if (uI_NewDailyTask) add(uI_NewDailyTask->Get<SmoothTweenItem>());
  for (const Ref<UI_TaskItem>& card : currentTaskList) add(card->Object().Get<SmoothTweenItem>());
  smoothTweenTask->ResetElements(std::move(cards), true);
}

void UIPanel_Merge::CheckStoryTask() {
  const bool canBuild = Around->canBuild();
  if (go_CloseTips) go_CloseTips->SetActive(canBuild);
  if (!canBuild) return;
  if (Btn_TaskComplete && !Btn_TaskComplete->Object().ActiveSelf()) RefreshTaskTween();
  leadsToTown_ = true;
}

bool UIPanel_Merge::CanTeach() const {
  // The tutorials ask the player to tap buttons of this screen. So no tutorial may start while an order is
  // being handed in, which blocks the buttons, or while another panel covers them or is about to open.
  UISystem& panels = UISystem::Instance();
  Ref<UIPanel_Merge> onTop;
  return !IsHiding && !*UI_TaskItem::InFinishingTaskTween && !UI_TutorManager::IsTutoring() &&
         panels.IsFirstUI(Consts::UIPanel_Merge, onTop) && panels.IsScreenFree();
}

void UIPanel_Merge::LeadToTown() {
  if (!leadsToTown_ || !CanTeach()) return;
  leadsToTown_ = false;
  UI_TutorManager::RunOnce("FirstCompeleteMapTask", Around->canBuildFirst());
}

void UIPanel_Merge::HideAllTaskItemFinishBtn() {
  for (const Ref<UI_TaskItem>& card : currentTaskList)
    if (card) card->HideFinishBtn();
}

}  // namespace tansy

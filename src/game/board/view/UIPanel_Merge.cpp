/*
 * Runs the board's screen from opening to closing. `OnInitUI` connects buttons and events,
 * `OnShowUI` fills the board, the reward box, the order cards and the storage count, and
 * `OnHideUI` clears the board after the closing animation. In between, much of the work is
 * deferred: other methods leave flags such as `isMapChanged_`, and `OnLateFrame` acts on them once
 * per frame, so that several changes cost one refresh. `OnFrame` handles what only needs an update
 * about once a second. Button actions go through `ConnectButton`, which drops taps while an order
 * is being handed in.
 */
#include "game/board/view/UIPanel_Merge.h"

#include <memory>
#include <string>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/effects/Particles.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/orders/cards/SmoothTweenScrollRectExtend.h"
#include "game/orders/cards/UI_TaskItem.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/audio/VibrateSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/shell/panels/InternalShopData.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::EventManager::EventManager;
using Osprey::SaveData::SaveUtils;

COMPONENT(UIPanel_Merge)
DERIVED_MEMBERS_OF(UIPanel_Merge, UIMergeBase, showTip_ItemBg, showTip_Time, showTip_State,
                   showTip_ItemDescribe, btn_ItemTips, btnLayout, SwallowParent, btn_Unlock, btn_Sell,
                   btn_Delete, btn_RevokeSell, btn_ClearCDByAD, btn_ClearCD, btn_OpenBox, btn_Door,
                   btn_DoubleEnergy, text_Des_Unlock, text_Cost_Unlock, text_Des_Sell, text_Cost_Sell,
                   text_Des_ClearCDByAD, text_ClearCDByADFree, text_Des_ClearCD, text_Cost_ClearCD,
                   text_Free_ClearCD, text_Des_OpenBox, text_Des_Door, gO_DoubleEnergy_Off,
                   gO_DoubleEnergy_On, selectBox, isTutorialFreeClearCD, taskScrollview, grid_Task, Village,
                   smoothTweenTask, btn_spawn, smoothTweenItem_Spawn, t_LeftSpawn, spawnItemRoot,
                   Btn_TaskComplete, smoothTweenItem_TaskComplete, btn_Close, btn_OpenStore, btn_openShop,
                   btn_openTask, t_StoreCount, StoreStrip, go_CloseTips, go_taskconum, text_taskconum,
                   effect_Store, effect_MergeAbove, go_finger_move, go_finger_up, go_finger_down)

namespace {

/// Shows or hides a part of the screen. Does nothing if it is null, since not every template of the screen
/// has all parts.
template <class T>
void Show(const Ref<T>& widget, bool on) {
  if (widget) widget->Object().SetActive(on);
}
void Show(const Ref<SceneObject>& object, bool on) {
  if (object) object->SetActive(on);
}

void Open(const char* panel, UIShowLayer layer) {
  AudioManager::PlayEffect(&AudioClipSO::Button);
  UISystem::Instance().ShowUI(panel, layer);
}

}  // namespace

void UIPanel_Merge::OnInitUI() {
  UIPanelBase::OnInitUI();
  IsAlwaysInHierarchy = true;
  ConnectButton(btn_Close, &UIPanel_Merge::OnBtnCloseClick);
  // A panel with this button ignores taps for a moment after it has opened. Otherwise, a double tap on the
  // town's button for the board would open the storage bag.
  BgCloseBtn = btn_Close;
  // The story's card closes the board, as `btn_Close` does, but only once `storyRest_` is over.
  // That rest begins when the card is about to appear or the reward box has just become empty.
  ConnectButton(Btn_TaskComplete, [](UIPanel_Merge& screen) {
    if (screen.storyRest_.IsOver()) screen.OnBtnCloseClick();
  });
  ConnectButton(btn_openShop, &UIPanel_Merge::OpenShop);
  ConnectButton(btn_openTask, &UIPanel_Merge::OpenTaskList);
  ConnectButton(btn_OpenStore, &UIPanel_Merge::F_OpenStoreViewClick);
  ConnectButton(btn_spawn, &UIPanel_Merge::TryMoveItemToMapByClick);
  offers_.Begin(*this);
  InitInfoBar();

  EventManager::RegisterEvent(EventActionConsts::MergeEvent_MapDataChange, this,
                              &UIPanel_Merge::OnMapDataChange);
  // Listens for new items only if the tutorial about tools wasn't already marked as done in the
  // save data when the screen was set up.
  if (!SaveUtils::GetBool(Consts::SaveKey_Tutorial_ToolToStore))
    EventManager::RegisterEvent(EventActionConsts::MergeEvent_CreateItem, this, &UIPanel_Merge::OnItemCame);
  if (taskScrollview)
    taskScrollview->Changed.Add(this, [](Vec2) {
      // Scrolling moves the cards away from under the finger, so a tip that is showing would point
      // to the wrong place.
      const Ref<MergeController> board = *MergeController::CurrentController;
      if (board && board->IsTutoring) board->TryStopTutorTips();
    });
}

// Prepares the whole screen before the first `co_await`, so that the opening animation already
// shows the current board. Tutorials and coin events wait until the animation is over. Multi-touch
// stays off until `OnBtnCloseClick` or `OnHideUI` turns it on again.
Routine UIPanel_Merge::OnShowUI() {
  Touches::SetMultiTouch(false);
  // The effect of the last merge is still part of an item's view, and would play again with it.
  Show(mergeEffect, false);
  if (mergeController) {
    // Removes the views of a board that is still open or just closing.
    mergeController->CleanMap();
    mergeController->SetMergeSystem(this);
    mergeController->InitMapInfo();
    lastSellItemData = nullptr;
    mergeController->SetCurrentSelectData(nullptr);
  }
  Show(btn_OpenStore, MergeLevelManager::Instance().CurrentLevelType() == MergeLevelType::mainLine);
  Show(go_taskconum, false);

  // `ResetTaskItem` passes this flag on to each card's `SetData`. It is true only for the call
  // below, so cards set up later, while the board stays open, get false.
  firstEnter = true;
  // Has to come before `ResetTaskItem`, which makes its cards from the list of orders in
  // `TaskOrderSystem`.
  TaskOrderSystem::Instance().RefreshOrder();
  // New customers may have come, and the board has already marked what the others want.
  if (const auto board = MergeLevelManager::Instance().CurrentMapData) board->MarksChanged.Raise();
  RefreshRewardBox();
  ResetTaskItem();
  firstEnter = false;
  // The index has no effect, since `RefreshBottomStore` ignores it.
  RefreshBottomStore(-1);
  CheckStoryTask();
  offers_.Refresh();
  if (const Ref<AudioManager> audio = AudioManager::Instance()) audio->StopAccompaniment();

  co_await UIPanelBase::OnShowUI();
  co_await NextFrame();
  // Registered only now, so coins that arrive during the opening animation don't reach
  // `OnCoinsChanged`. `OnHideUI` removes the handler again.
  EventManager::RegisterEvent(EventActionConsts::MapEvent_AddCoin, this, &UIPanel_Merge::OnCoinsChanged);
  if (*UI_TutorManager::isTutorClose) co_return;
  UI_TutorManager::RunOnce("FirstEnterMergePage");
  Start(OpenReachedBoxes());
}

Routine UIPanel_Merge::OpenReachedBoxes() {
  co_await Seconds(0.2f);
  // Looks up the controller after the wait, since the board may have closed or changed in the
  // meantime.
  if (const Ref<MergeController> board = *MergeController::CurrentController)
    board->RefreshOpenBoxLimitGrid();
}

Routine UIPanel_Merge::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  // While the closing animation played, the player may have opened the board again.
  if (!IsHiding) co_return;
  lastSellItemData = nullptr;
  if (mergeController) mergeController->CleanMap();
  MergeLevelManager::Instance().CloseMapData();
  // The last experience may still be on its way to the top bar. Its arrival only counts on the board.
  GameManager::Instance()->CheckExpLevel();
  onEnterAndRefreshRedPointState->RaiseGuarded("The board has closed");
  EventManager::UnregisterEvent(EventActionConsts::MapEvent_AddCoin, this, &UIPanel_Merge::OnCoinsChanged);
  if (const Ref<AudioManager> audio = AudioManager::Instance()) audio->PlayAccompaniment();
  for (const char* group : {"CheckNewAreaInMain", "RefreshExchangeRedPoint"})
    OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", group);
  // Needed here too, since the panel can be hidden without a tap on its close button.
  Touches::SetMultiTouch(true);
  // Empties the strip of cards. The next opening fills it again through `ResetTaskItem`.
  if (smoothTweenTask) smoothTweenTask->ResetElements({}, false);
}

void UIPanel_Merge::OnFrame() {
  updateTimeInterval += Clock::Dt();
  if (updateTimeInterval < 1) return;
  // Drops the remainder instead of carrying it over: at 0.98 s, a frame of 0.05 s gives 1.03 s,
  // and counting starts again from 0. So updates are at least one second apart, never closer.
  updateTimeInterval = 0;
  UpdateInfoBar();
  offers_.Refresh();
}

// --- Changes of the board ------------------------------------------------------------------

void UIPanel_Merge::OnLateFrame() {
  // Comes first because it sets `isMapChanged_` when the screen's height changes. The check below
  // then lays out the cards at their new scale in the same frame.
  FitOrders();
  RefreshStoreStrip();
  // This call and the next are repeated every frame because their flags stay set until `CanTeach`
  // allows a tutorial, for example after a covering panel has closed.
  LeadToTown();
  TeachRewardBox();
  // Clears the flag even if no board is open. Nothing is lost, since `OnShowUI` refreshes the
  // strip itself.
  if (!std::exchange(isMapChanged_, false) || !MergeLevelManager::Instance().CurrentMapData) return;
  // While `TryMoveItemToMapByClick` is moving an item, the strip is left alone:
  // `RemoveFromRewardBox` clears the flag and then refreshes the strip itself.
  if (!isClickRewardBox) RefreshTaskTween();
  CheckStoryTask();
  Start(SortItemViews());
}

Routine UIPanel_Merge::SortItemViews() {
  // Each frame with a change starts its own wait, so changes in two successive frames lead to two
  // sorts, each 0.2 s after its change.
  co_await Seconds(0.2f);
  if (const Ref<MergeController> board = *MergeController::CurrentController)
    board->RefreshMergeItemByChangeItem();
}

void UIPanel_Merge::OnItemCame(const std::shared_ptr<MergeItemData>& item) {
  // Only a tool of the highest level starts the tutorial. Events without an item or definition are
  // ignored.
  if (item && item->Definition && item->Definition->IsMaxLevel() &&
      item->Definition->SecondCategoryType == MergeItemCategoryType::tool)
    UI_TutorManager::RunOnce("ToolToStore");
}

// --- Buttons ---------------------------------------------------------------------------------

void UIPanel_Merge::ConnectButton(const Ref<Button>& button, std::function<void(UIPanel_Merge&)> action) {
  if (button)
    button->Clicked.Add(this, [this, action = std::move(action)] {
      // Checked at the time of the tap, not when connecting, so one connection serves for the
      // whole life of the button. A blocked tap is dropped, not kept for later.
      if (!*UI_TaskItem::InFinishingTaskTween) action(*this);
    });
}

void UIPanel_Merge::OnBtnCloseClick() {
  VibrateSystem::Haptic(HapticTypes::Selection);
  AudioManager::PlayEffect(&AudioClipSO::Button);
  Touches::SetMultiTouch(true);
  // Hides the finger and resets `IsTutoring` while the controller is still there; otherwise the
  // tip could outlast the board.
  StopTutorTip();
  if (const Ref<MergeController> board = *MergeController::CurrentController)
    board->HideMergeUI();
  else
    UISystem::Instance().HideUI(this);
}

void UIPanel_Merge::OpenShop() {
  lastSellItemData = nullptr;
  if (mergeController) mergeController->SetCurrentSelectData(nullptr);
  UISystem::Instance().ShowUI(std::make_shared<InternalShopData>(TopResourceType::NONE));
  AudioManager::PlayEffect(&AudioClipSO::Button);
}

void UIPanel_Merge::OpenTaskList() {
  const bool isMain = MergeLevelManager::Instance().CurrentLevelType() == MergeLevelType::mainLine;
  Open(isMain ? Consts::UIPanel_AllTask : Consts::UIPanel_DungeonTask, UIShowLayer::Popup);
}

void UIPanel_Merge::F_OpenStoreViewClick() { Open(Consts::UIPanel_Store, UIShowLayer::Popup); }

// --- Effects ---------------------------------------------------------------------------------

void UIPanel_Merge::PlayMergeEffect(Ref<Node> parent) {
  if (!parent) return;
  // One effect object serves all merges: it is created when first needed and then moved from item
  // to item. It is made again if the reference has become null.
  if (!mergeEffect) mergeEffect = AssetSystem::Instance().Instantiate(Consts::ItemMerge_Effect, GetNode());
  if (!mergeEffect) return;
  const Ref<Node> effect = mergeEffect->GetNode();
  effect->SetParent(parent, Keep::Local);
  // Resets position, rotation and scale, because `Keep::Local` carries the old local values over
  // to the new parent.
  effect->SetLocalPosition(Vec3(0));
  effect->SetLocalEuler(Vec3(0));
  effect->SetLocalScale(1);
  // Draws the effect behind the item.
  effect->SetFirst();
  // Plays all parts of the effect from the start, also if they have played before.
  mergeEffect->SetActive(false);
  mergeEffect->SetActive(true);
}

void UIPanel_Merge::RefreshMergeAboveEffect(bool showEffect, Vec3 position) {
  if (!effect_MergeAbove) return;
  // Moves the effect on every call, but starts or stops it only when `showEffect` changes. So
  // callers may repeat the call to follow a moving item: after false, the calls true, true, false
  // play it once and stop it once.
  effect_MergeAbove->GetNode().SetPosition(position);
  if (std::exchange(isShowAboveEffect, showEffect) == showEffect) return;
  if (showEffect)
    effect_MergeAbove->Play();
  else
    effect_MergeAbove->Stop(true);
}

}  // namespace tansy

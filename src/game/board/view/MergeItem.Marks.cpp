// The part of `MergeItem` that shows marks for the state of an item. Upper right corner: its cooldown. Right:
// whether a tap costs energy. Lower right: whether a feature other than the orders needs it. Lower left:
// whether an order needs it. Bottom: time and price.

#include "game/board/view/MergeItem.h"

#include <algorithm>
#include <cmath>

#include "base/Random.h"
#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/items/MergeItemKind.h"
#include "game/board/items/MergeTwoSystem.h"
#include "game/board/items/Wisher.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/time/MyTimer.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Category = MergeItemCategoryType;
using Osprey::Timer::TimerSystem;

namespace {

constexpr int OneHour = 3600;

// Requires a definition. The refresh methods that use it rely on the checks in `RefreshAllStates`
// and `OnFrame`.
const MergeItemKind& KindOf(const MergeItemData& item) {
  return MergeItemKind::Of(item.Definition->CategoryType);
}

// Both energy marks ask this, one for a yes and the other for a no, which keeps them from being
// shown together.
bool TakesDoubleEnergy(const MergeItemData& item) {
  return MergeTwoSystem::DoubleEnergyType() && item.Definition->CanUseDoubleEnergy() && !item.IsInBox &&
         !item.IsInBubble;
}

/// Returns the full duration of the item's running cooldown, in seconds.
int32_t PeriodOf(const MergeItemData& item) {
  const MergeItemDefinition& definition = *item.Definition;
  // The opening delay comes first, because an item that is still opening counts down `BoxOpenTime`
  // and not the time for its charges. The result can be 0, so callers must check it before they
  // divide by it.
  if (item.IsInOpenDelay() && definition.BoxOpenTime > 0) return definition.BoxOpenTime;
  return KindOf(item).charges == MergeItemKind::Charges::ForItself ? definition.ChargeLoopCDSecond_Auto
                                                                   : definition.ChargeLoopCDSecond;
}

/// Shows a time on the mark. If it is longer than an hour, shows only its largest unit, such as "2h", since
/// the mark has no room for more.
void ShowSeconds(const Ref<SceneObject>& mark, double seconds) {
  // Rounds up, so 0.2 seconds still shows as 1 and the mark doesn't reach 0 early. Exactly 3600
  // seconds is still written out in full, while 3601 is shortened to the largest unit.
  const int left = static_cast<int>(std::ceil(seconds));
  if (const auto text = mark ? mark->GetInChildren<Text>() : Ref<Text>())
    text->SetText(left > OneHour ? MyTimer::ReturnLargestUnit(TimeSpan::FromSeconds(left))
                                 : Wording(MyTimer::ReturnNumUntilSecond(left)));
}

}  // namespace

// Creates the mark when it is first needed and afterwards just switches it on and off. Hiding a
// mark that was never shown creates nothing. `templateName` counts only at creation, so passing
// another name later doesn't change an existing mark.
void MergeItem::ShowMark(Ref<SceneObject>& mark, const std::string& templateName, bool active) {
  if (!mark && active) mark = AssetSystem::Instance().Instantiate(templateName, spriteRootTran);
  if (mark) mark->SetActive(active);
}

// Moves a new mark to the front of the child list, so that it is drawn behind its siblings. This
// happens once per mark, which means that a mark created later lies behind those created earlier.
void MergeItem::ShowBehind(Ref<SceneObject>& mark, const std::string& templateName, bool active) {
  const bool isNew = !mark;
  ShowMark(mark, templateName, active);
  if (mark && isNew) mark->GetNode().SetFirst();
}

void MergeItem::SetActiveLockedWidget(bool active) {
  ShowMark(_LockedWidget, Consts::ItemState_Locked, active);
}
void MergeItem::SetActiveTaskWidget(bool active) {
  ShowMark(_TaskCheckWidget, Consts::ItemState_Task, active);
}
void MergeItem::SetActiveChessTaskWidget(bool active) {
  ShowMark(_ChessTaskCheckWidgt, Consts::ItemState_ChessTask, active);
}
void MergeItem::SetActiveDoubleEnergyWidget(bool active) {
  ShowMark(_doubleEnergyGO, Consts::ItemState_DoubleEnergy, active);
}
void MergeItem::SetActiveSpawnEffect(bool active) {
  ShowBehind(_SpawnEffect, Consts::ItemState_Charge, active);
}
void MergeItem::SetActiveSpinParticle(bool active) {
  ShowMark(_SpinParticle, "ItemSpin_BoxParticle", active);
}
void MergeItem::SetActiveBubbleIcon(bool active) { ShowMark(_BubbleWidget, Consts::Bubble_Effect, active); }
void MergeItem::SetActiveSpeedUpParticle(bool active) {
  ShowBehind(_SpeedUpParticle, Consts::SpeedUpItem_Effect, active);
}
void MergeItem::SetActiveBeAffectParticle(bool active) {
  ShowBehind(_BeAffectParticle, Consts::SpeedUpItem_BeAffect, active);
}

// These marks are part of the item's picture and are not created from a template. If the picture
// has no child of that name, nothing is shown, and the next call searches again.
void MergeItem::ShowOwnMark(Ref<SceneObject>& mark, const char* name, bool active) {
  if (!mark && mainIconSprite)
    if (const Ref<Node> own = mainIconSprite->GetNode().FindChild(name)) mark = &own->Object();
  if (mark) mark->SetActive(active);
}
void MergeItem::SetActiveThemeTaskWidget(bool active) {
  ShowOwnMark(_ThemeTaskCheckWidgt, Consts::ItemState_ThemeTask, active);
}
void MergeItem::SetActiveExchangeTaskWidget(bool active) {
  ShowOwnMark(_ExchangeTaskCheckWidgt, Consts::ItemState_ExchangeTask, active);
}

void MergeItem::RefreshAllStates() {
  // The methods below use `ItemData`, its definition and `spriteRootTran` largely without checks
  // of their own, so this line protects them. Anyone who calls one of them directly has to make
  // sure of the same.
  if (!ItemData || !ItemData->Definition || !spriteRootTran) return;
  ShowGround();
  RefreshBoxState();
  RefreshLockedState();
  RefreshTaskCheckIcon();
  RefreshSpawnEffect();
  RefreshChargeAndClockState();
  RefreshSpinEffect();
  RefreshBubbleState();
  RefreshSpeedUpEffect();
  RefreshSwallowIcon();
  RefreshBoosterEffect();
  RefreshOrderExtraRewardEffect();
  RefreshTimeLeft();
}

Routine MergeItem::WaitToRefreshAllStates() {
  // Lets one frame pass before the marks are worked out. The double energy mark is refreshed
  // separately, since `RefreshAllStates` doesn't include it.
  co_await NextFrame();
  RefreshAllStates();
  RefreshDoubleEnergyIcon();
}

void MergeItem::ShowGround() {
  ShowBehind(ground_, "ItemShadow", !ItemData->IsInBubble);
  // Sets the size of the picture, except while the picture still grows because the item has just been
  // unlocked or has just come out of its box.
  if (mainIconSprite && !sequenceDict[MergeItemTweenType::OpenPack])
    mainIconSprite->GetNode().SetLocalScale(ItemData->IsInBubble ? pictureScaleInBubble : pictureScale);
}

// --- What the item is ----------------------------------------------------------------------------

void MergeItem::RefreshBoxState() {
  SetActiveBoxWidget(ItemData->IsInBox);
  if (_BoxBrokeEffect && ItemData->IsInBox) _BoxBrokeEffect->SetActive(false);
}

void MergeItem::SetActiveBoxWidget(bool active) {
  // Picks one of the numbered boxes at random. The box is kept in `_BoxWidget`, so its look
  // doesn't change with later refreshes. Its parent is the view's own node, because
  // `spriteRootTran` is switched off while the box is shown and would hide the box too.
  if (!_BoxWidget && active)
    _BoxWidget =
        AssetSystem::Instance().Instantiate("ItemState_Box" + std::to_string(Random::Int(1, 3)), GetNode());
  // Without a box there is nothing to swap, so the visibility of `spriteRootTran` is left as it
  // is.
  if (!_BoxWidget) return;
  _BoxWidget->SetActive(active);
  spriteRootTran->Object().SetActive(!active);
  const Ref<Node> limit = _BoxWidget->GetNode().FindChild("LimitTip");
  if (!limit) return;
  limit->Object().SetActive(ItemData->OpenBoxLimit > 0);
  if (const auto text = limit->Object().GetInChildren<Text>(Search::All))
    text->SetText(std::to_string(ItemData->OpenBoxLimit));
}

void MergeItem::RefreshLockedState() {
  // The box covers the item, so the lock is shown only after the item has come out.
  SetActiveLockedWidget(ItemData->IsLocked && !ItemData->IsInBox);
  RefreshLight();
}

void MergeItem::RefreshLight() {
  if (!mainIconSprite) return;
  const bool isLocked = ItemData->IsLocked, waits = ItemData->IsFree() && ItemData->IsInCD();
  // Some pictures contain an animation named "Snore", which is only shown while the item's cooldown runs.
  if (const Ref<Node> snore = mainIconSprite->GetNode().FindChild("Snore")) snore->Object().SetActive(waits);
  // A picture that needs no tint gets no `CanvasGroup`. Once it has one, the code goes on, since
  // the old tint must be set back to white when the lock or the cooldown ends.
  if (!isLocked && !waits && !mainIconSprite->Get<CanvasGroup>()) return;
  const auto light = mainIconSprite->GetOrAdd<CanvasGroup>();
  // A lock outranks a cooldown: a locked item is almost grey with a warm tint, while a waiting one
  // keeps its full saturation and is just a little darker.
  light->SetSaturation(isLocked ? 0.1f : 1);
  light->SetColor(isLocked ? Color{0.91f, 0.83f, 0.72f} : waits ? Color{0.8f, 0.77f, 0.81f} : Color::White);
}

void MergeItem::RefreshBoosterEffect() {
  // Depends on the category alone and not on a changing state, so there is no branch that hides
  // the mark again.
  if (ItemData->Definition->CategoryType == Category::nocdbuff)
    ShowBehind(_Boosterffect, Consts::ItemState_TimeBooster, true);
}

void MergeItem::RefreshOrderExtraRewardEffect() {
  if (ItemData->Definition->CategoryType == Category::giftbuff)
    ShowBehind(_OrderExtraRewardEffect, Consts::ItemState_OrderExtraReward, true);
}

void MergeItem::RefreshTimeLeft() {
  // Shows how long the item stays on the board, but only during its last hour, since a longer text would
  // cover the item. Hidden during a cooldown, whose clock is in the same place.
  const std::optional<TimeSpan> left = ItemData->TimeLeft();
  const bool isShown = left && left->TotalSeconds() <= OneHour && ItemData->IsFree() && !ItemData->IsInCD();
  // Whether the item is a buff decides the template, but only when the mark is first created.
  ShowMark(timeLeft_, KindOf(*ItemData).isBuff ? "ItemState_BuffTime" : "ItemState_TimeLeft", isShown);
  if (isShown) ShowSeconds(timeLeft_, left->TotalSeconds());
}

// --- What the item can do ------------------------------------------------------------------------

bool MergeItem::CanGive() const { return ItemData->IsFree() && ItemData->CanSpawnItem_WithClick(); }

// An item whose `TotalChargeCount` is 0 has no limit to reach and is never full. With a limit of
// 5, it is full from 5 charges on, provided that a tap could make it give something now.
bool MergeItem::IsFullyCharged() const {
  const int32_t most = ItemData->Definition->TotalChargeCount;
  return most > 0 && ItemData->totalChargedCount >= most && CanGive();
}

void MergeItem::RefreshSpawnEffect() {
  SetActiveSpawnEffect(ItemData->Definition->NeedShowSpawnEffect && CanGive());
}
void MergeItem::RefreshSpinEffect() {
  SetActiveSpinParticle(ItemData->Definition->NeedShowParticle && CanGive());
}

void MergeItem::RefreshChargeAndClockState() {
  const MergeItemDefinition& definition = *ItemData->Definition;
  // The energy mark needs this to be false and the clock needs it to be true, so the two are never
  // on at the same time.
  const bool waits = ItemData->IsFree() && ItemData->IsInCD();
  // A cooldown can begin or end between two full refreshes, so the tint is updated here as well,
  // where `OnFrame` reaches it.
  RefreshLight();
  // Shows the energy mark if a tap can make the item give something. An item that first has to eat others has
  // no such mark, since it gives nothing yet.
  SetActiveChargeWidget(definition.NeedShowChargeIcon && ItemData->IsFree() && !waits &&
                        !ItemData->canSwallow && KindOf(*ItemData).gives);
  // A period of 0 stands for no clock and also keeps the share below from dividing by zero. With
  // 45 seconds left of 180, the slider is set to 0.25.
  const int32_t period = waits ? PeriodOf(*ItemData) : 0;
  SetActiveClockWidget(
      period > 0, period > 0 ? static_cast<float>(ItemData->GetCdSeconds()) / static_cast<float>(period) : 0);
}

void MergeItem::SetActiveChargeWidget(bool active) {
  // Shows the mark for the normal energy cost. If a tap costs double energy, `RefreshDoubleEnergyIcon` shows
  // another mark in its place.
  ShowMark(_ChargeOverWidget, Consts::ItemState_NeedEnergy,
           active && (ItemData->IsLocked || !TakesDoubleEnergy(*ItemData)));
  if (!_ChargeOverWidget) return;
  // The "Full" part lies inside the energy mark, so it is visible only while the mark itself is.
  if (const Ref<Node> full = _ChargeOverWidget->GetNode().FindChild("Full"))
    full->Object().SetActive(active && IsFullyCharged());
}

void MergeItem::RefreshDoubleEnergyIcon() {
  // Checks the data itself, because `WaitToRefreshAllStates` calls this even if `RefreshAllStates`
  // has returned early.
  if (ItemData && ItemData->Definition)
    SetActiveDoubleEnergyWidget(TakesDoubleEnergy(*ItemData) && !ItemData->IsLocked && !ItemData->IsInCD());
}

void MergeItem::SetActiveClockWidget(bool active, float sliderVal) {
  ShowMark(_ClockWidget, Consts::ItemState_Clock, active);
  if (!active || !_ClockWidget) return;
  if (const auto slider = _ClockWidget->Get<Slider>()) slider->SetValue(sliderVal);
  ShowSeconds(_ClockWidget, ItemData->GetCdSeconds());
}

void MergeItem::RefreshSpeedUpEffect() {
  const bool isBooster = ItemData->Definition->CategoryType == Category::booster;
  // `DateTime::Min` means that no booster affects the item. A booster never shows this effect, but
  // has its own while it runs, so an item has at most one of the two.
  SetActiveBeAffectParticle(!isBooster && ItemData->boosterAffectEndTime != DateTime::Min);
  SetActiveSpeedUpParticle(isBooster && ItemData->IsBoosterStart());
}

void MergeItem::RefreshBubbleState() {
  // While the breaking effect plays, a refresh would switch it off below, so the bubble is left
  // alone until then.
  if (showingBorkeEffect) return;
  const bool isInBubble = ItemData->IsInBubble && !ItemData->IsInBox;
  SetActiveBubbleIcon(isInBubble);
  if (_BubbleBrokeEffect) _BubbleBrokeEffect->SetActive(false);
  if (!isInBubble || !_BubbleWidget) return;
  const MergeItemDefinition& definition = *ItemData->Definition;
  if (const auto price = _BubbleWidget->GetInChildren<Text>())
    price->SetText(std::to_string(definition.BubbleUnlockCost));
  const double left = (ItemData->bubbleDieTime - TimerSystem::UtcNow()).TotalSeconds();
  // The slider shows the share of the bubble's life that is left: 30 seconds of a `DieTime` of 60
  // give 0.5. A `DieTime` below 1 counts as 1, so there is no division by zero.
  if (const auto clock = _BubbleWidget->GetInChildren<Slider>())
    clock->SetValue(static_cast<float>(left / std::max(definition.DieTime, 1)));
}

// --- What needs the item, and what it needs ------------------------------------------------------

void MergeItem::RefreshTaskCheckIcon() {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  // One name is fetched and compared with four, so at most one of these marks is on as long as the
  // names differ. For an item that isn't free, `Wisher` isn't asked.
  const std::string mark =
      board && ItemData->IsFree() ? Wisher::MarkOf(ItemData->PrefabName, board->LevelName) : "";
  SetActiveTaskWidget(mark == Consts::ItemState_Task);
  SetActiveChessTaskWidget(mark == Consts::ItemState_ChessTask);
  SetActiveThemeTaskWidget(mark == Consts::ItemState_ThemeTask);
  SetActiveExchangeTaskWidget(mark == Consts::ItemState_ExchangeTask);
}

// The two marks exclude each other, and any state other than these two hides both.
void MergeItem::ShowOrderState(TaskOrderState state) {
  ShowMark(tick_, "ItemState_Wanted", state == TaskOrderState::PartlyComplete);
  ShowMark(bell_, "ItemState_Ready", state == TaskOrderState::Completed);
}

void MergeItem::RefreshSwallowIcon() {
  const MergeItemKind& kind = KindOf(*ItemData);
  // Items of category `swallowT` show their food even while `canSwallow` is false. Other eaters
  // show it just while they can eat.
  SetActiveSwallowyWidget(kind.eats && (ItemData->canSwallow || kind.category == Category::swallowT));
}

void MergeItem::SetActiveSwallowyWidget(bool active) {
  if (active && !ItemData->curSwallowItemDic.Empty()) {
    // Shows one food at a time, the first entry of the dictionary. If the dictionary is empty, the
    // picture from before is kept.
    const std::string& dish = ItemData->curSwallowItemDic.begin()->first;
    if (!_SwallowGO || dish != _lastSwallowPrefab) {
      // The pulse moves the node that is about to be destroyed, so it has to stop first.
      // `_lastSwallowPrefab` must still hold the old name here, since the old picture is handed
      // back under it.
      StopPlayTween(MergeItemTweenType::SwallowGO);
      AssetSystem::Instance().DestorySceneObject(_lastSwallowPrefab, _SwallowGO);
      _SwallowGO =
          AssetSystem::Instance().Instantiate(dish, spriteRootTran, Vec3(33, -33, 0), Vec3(0), Vec3(0.5f));
      _lastSwallowPrefab = dish;
    }
  }
  if (!_SwallowGO) return;
  _SwallowGO->SetActive(active);
  Tween& pulse = sequenceDict[MergeItemTweenType::SwallowGO];
  // Starts the pulse only if none is running, so repeated refreshes don't restart it. It swings
  // between the normal 0.5 and 0.4.
  if (active && !pulse) {
    pulse =
        Tween::Scale(_SwallowGO->GetNode(), 0.4f, 1.5f).Ease(Ease::InOutSine).Loops(-1, Loop::BackAndForth);
  } else if (!active) {
    pulse.Stop();
    // The pulse can stop at any size, so the picture is set back to the one from which the next
    // pulse starts.
    _SwallowGO->GetNode().SetLocalScale(0.5f);
  }
}

// --- Time ------------------------------------------------------------------------------------------

void MergeItem::OnFrame() {
  countDownTimer += Clock::Dt();
  if (countDownTimer < 1) return;
  // Keeps the rest beyond the full second, so the ticks don't drift: 1.3 becomes 0.3. After a long
  // frame, 2.5 becomes 0.5 and the marks are refreshed once, not twice.
  countDownTimer = std::fmod(countDownTimer, 1.0f);
  if (!ItemData || !ItemData->Definition || !spriteRootTran || ItemData->IsInBox) return;
  RefreshSpinEffect();
  RefreshSpawnEffect();
  RefreshBubbleState();
  RefreshChargeAndClockState();
  RefreshDoubleEnergyIcon();
  RefreshSpeedUpEffect();
  RefreshTimeLeft();
  DestroyObjByEndTime();
  // The marks stay up to date during a drag, but a hop would work against the finger that holds
  // the item.
  if (isDragged_) return;
  // A container that still has to be opened jumps to invite a tap, but just while `isCanOpenBox`
  // permits opening one.
  if (ItemData->Definition->CategoryType == Category::finiteContainer && ItemData->NeedOpenDelay() &&
      ItemData->IsFree() && MergeController::isCanOpenBox())
    PlayTween_BoxJump();
  else
    HopWhenFull();
}

void MergeItem::TryAutoSpawn() {
  if (mergeController && IsOnBoard()) mergeController->SpawnWithoutTap(ItemData);
}
// Called once a second from `OnFrame`. The board check keeps a view whose item has already left
// from ending it again.
void MergeItem::DestroyObjByEndTime() {
  if (mergeController && IsOnBoard()) mergeController->EndIfItsTimeIsOver(ItemData);
}

}  // namespace tansy

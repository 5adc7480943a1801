// What shows the state of an item: its box, its lock, its bubble, and what a tap can get out of it.

#include "game/board/view/MergeItem.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/items/MergeTwoSystem.h"
#include "game/board/record/MergeItemData.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

void MergeItem::ShowMark(Ref<SceneObject>& mark, const std::string& templateName, Ref<Node> parent,
                         bool active) {
  if (!mark && active) mark = AssetSystem::Instance().Instantiate(templateName, parent);
  if (mark) mark->SetActive(active);
}

void MergeItem::OnItemChanged(MergeItemChange change) {
  RefreshAllStates();
  // What comes out of a box or a lock pops up.
  if (change == MergeItemChange::LockOpened || change == MergeItemChange::BoxOpened ||
      change == MergeItemChange::BoxOpenedToHide)
    PlayTween_CreateByScale();
}

void MergeItem::RefreshAllStates() {
  if (!ItemData || !ItemData->Definition || !spriteRootTran) return;
  RefreshBoxState();
  RefreshLockedState();
  RefreshBubbleState();
  RefreshChargeAndClockState();
}

void MergeItem::RefreshBoxState() {
  const bool isBoxed = ItemData->IsInBox, waitsForLevel = ItemData->OpenBoxLimit > 0;
  // A crate for those that wait for a level, and a bow where more than a plain thing is inside.
  const bool isPresent = ItemData->Definition->CategoryType != MergeItemCategoryType::simple;
  const std::string box = waitsForLevel ? "ItemState_Box3" : isPresent ? "ItemState_Box2" : "ItemState_Box1";
  if (_BoxWidget && isBoxed && _BoxWidget->Name() != box)
    AssetSystem::Instance().DestorySceneObject(box, std::exchange(_BoxWidget, nullptr));
  ShowMark(_BoxWidget, box, GetNode(), isBoxed);
  spriteRootTran->Object().SetActive(!isBoxed || !_BoxWidget);
  if (!isBoxed || !_BoxWidget || !waitsForLevel) return;
  const Ref<Node> limit = _BoxWidget->GetNode().FindChild("LimitTip");
  if (const auto text = limit ? limit->Object().GetInChildren<Text>() : Ref<Text>())
    text->SetText(std::to_string(ItemData->OpenBoxLimit));
}

void MergeItem::RefreshBubbleState() {
  ShowMark(_BubbleWidget, "Paopao_01", spriteRootTran, ItemData->IsInBubble && !ItemData->IsInBox);
}

void MergeItem::RefreshLockedState() {
  const bool isLocked = ItemData->IsLocked && !ItemData->IsInBox;
  ShowMark(_LockedWidget, "ItemState_Locked", spriteRootTran, isLocked);
  // Dull, but still to be known.
  if (mainIconSprite && (isLocked || mainIconSprite->Get<CanvasGroup>()))
    mainIconSprite->GetOrAdd<CanvasGroup>()->SetSaturation(isLocked ? 0.1f : 1);
}

void MergeItem::RefreshChargeAndClockState() {
  const MergeItemDefinition& definition = *ItemData->Definition;
  const bool isFree = ItemData->IsFree();
  const bool waits = isFree && ItemData->IsInCD();
  const bool isReady = isFree && !waits;
  const bool takesTwice = MergeTwoSystem::DoubleEnergyType() && definition.CanUseDoubleEnergy();
  ShowMark(_doubleEnergyGO, "ItemState_DoubleEnergy", spriteRootTran, isReady && takesTwice);
  ShowMark(_ChargeOverWidget, "ItemState_NeedEnergy", spriteRootTran,
           isReady && !takesTwice && definition.NeedShowChargeIcon);
  ShowMark(_ClockWidget, "ItemState_Clock", spriteRootTran, waits);
  if (!waits || !_ClockWidget) return;
  const bool isByItself = definition.CategoryType == MergeItemCategoryType::produced ||
                          definition.CategoryType == MergeItemCategoryType::swallowZ;
  const int32_t period = ItemData->IsInOpenDelay() && definition.BoxOpenTime > 0 ? definition.BoxOpenTime
                         : isByItself ? definition.ChargeLoopCDSecond_Auto
                                      : definition.ChargeLoopCDSecond;
  const Ref<Node> slice = _ClockWidget->GetNode().FindChild("Slice");
  if (const auto image = slice ? slice->Object().Get<Image>() : Ref<Image>())
    image->SetFillAmount(1 - static_cast<float>(ItemData->GetCdSeconds()) /
                                 static_cast<float>(std::max(period, 1)));
}

void MergeItem::OnFrame() {
  countDownTimer += Clock::Dt();
  if (countDownTimer < 1) return;
  countDownTimer = std::fmod(countDownTimer, 1.0f);
  if (ItemData && ItemData->Definition && spriteRootTran) RefreshChargeAndClockState();
}

}  // namespace tansy

/*
 * Connects the info button to a tip panel for the current reward and, for each item shown, sets
 * the chain's name and decides whether the button is visible.
 */
#include "game/economy/gifts/UIPushPackageItem.h"

#include <memory>

#include "engine/assets/Texts.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/UIPanelData_ShowContainTip.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(UIPushPackageItem)
DERIVED_MEMBERS_OF(UIPushPackageItem, PushRewardItem, text_kind)

void UIPushPackageItem::OnBegin() {
  btn_InfoTips->Clicked.Add(this, &UIPushPackageItem::OnButtonInfoClicked);
}

void UIPushPackageItem::OnButtonInfoClicked() {
  AudioManager::PlayEffect(&AudioClipSO::Button);
  // Reads the reward at the time of the tap, so the handler has to be added only once.
  UISystem::Instance().ShowUI(std::make_shared<UIPanelData_ShowContainTip>(rewardItem().name));
}

void UIPushPackageItem::SetTextKind(const MergeItemDefinition& thing) {
  // Sets both states, so that the button returns when an item of another category follows a `used`
  // one.
  btn_InfoTips->Object().SetActive(thing.CategoryType != MergeItemCategoryType::used);
  text_kind->SetText(Texts::Get(thing.locKey_Chain));
}

}  // namespace tansy

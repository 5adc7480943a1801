#include "game/book/CollectionItems.h"

#include "base/Log.h"
#include "base/Utf.h"
#include "engine/assets/Texts.h"
#include "engine/effects/Animator.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/book/CollectionsFrame.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameManager.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

COMPONENT(CollectionItems)
MEMBERS_OF(CollectionItems, itemNameText, t_ItemCount, discoveredBg, undiscoveredGO, boxGO, clickableGO,
           boxParticle)

using State = MergeItemDiscoveryState;

namespace {

/// Moves the part of a name that is in brackets to a second line: "Peacock (Knows It)" breaks before the
/// bracket.
Wording RemarkBelow(const Wording& name) {
  return Wording([name] { return ReplaceAll(ReplaceAll(name.CurrentText(), " (", "\n("), "（", "\n（"); });
}

}  // namespace

void CollectionItems::OnCreate() { clickableGO->Clicked.Add(this, &CollectionItems::DiscoveredItem); }

void CollectionItems::SetItemData(const CollectionItemData& data) {
  mData = data;
  SetItemBasicInformation();
}

void CollectionItems::SetItemBasicInformation() {
  const MergeItemDefinition& item = *mData.itemData;
  ItemName = item.PrefabName;
  rewardItem = item.BookUnlockReward;
  itemNameText->SetText(RemarkBelow(Texts::Get(item.ItemName())));
  t_ItemCount->SetText(std::to_string(item.Level));
}

void CollectionItems::RefreshItemState(State state) {
  DiscoveryState = state;
  const bool isBox = state == State::Unlock, isFound = state == State::Discovered;
  const bool isNewBox = isBox && !boxGO->ActiveSelf();
  undiscoveredGO->SetActive(!isBox && !isFound);
  boxGO->SetActive(isBox);
  constexpr float Faint = 0.7f;
  itemNameText->SetAlpha(isBox || isFound ? 1 : Faint);
  if (isNewBox) SetParticleActivity();
  if (!isFound)
    iconGO.Clear();
  else if (!iconGO.Shows(ItemName))
    iconGO.Show(ItemName, discoveredBg);
}

void CollectionItems::SetParticleActivity() {
  constexpr float OutOfStep = 0.37f;
  boxParticle->Play("Wobble", -1, OutOfStep * static_cast<float>(mData.ID));
}

void CollectionItems::DiscoveredItem() {
  if (BookSaveSystem::StateOf(ItemName) != State::Unlock) return;
  if (rewardItem.name.empty()) {
    Log::Error("The collection book has nothing for " + ItemName);
    return;
  }
  // Save before granting the reward, so that the player can't claim it twice if granting fails.
  BookSaveSystem::SaveData(ItemName, State::Discovered);
  GameManager::Instance()->Give({.rewards = {rewardItem},
                                 .reason = "CollectionItem ",
                                 .show = RewardShow::Flight,
                                 .from = GetNode().Position()});
  RefreshItemState(State::Discovered);
  // Play a note. It depends on the level of the item, so that the presents of a chain sound like a scale.
  const AudioClipData* const note = AudioManager::audioClipSO().ReturnMergeSound(mData.itemData->Level);
  if (const auto audio = AudioManager::Instance(); audio && note) audio->PlayEffect(*note);
  if (iconGO.Icon()) Tween::Scale(iconGO.Icon()->GetNode(), 0, 0.4f).From().Ease(Ease::OutBack);
  mData.frameData->ItemCalimed();
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "RefreshCollectionRedPointState");
}

}  // namespace tansy

// The part of `UIPanel_Merge` that shows the storage bag: its button, and the strip with its items.

#include "game/board/view/UIPanel_Merge.h"

#include <string>

#include "engine/core/Clock.h"
#include "engine/effects/Particles.h"
#include "engine/input/Pointer.h"
#include "game/board/bags/StoreItem.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"

namespace tansy {

void UIPanel_Merge::RefreshBottomStore(int32_t /*index*/) {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  if (!board) return;
  isStoreChanged_ = true;
  lastStoreChange_ = Clock::UnscaledTime();
  if (t_StoreCount)
    t_StoreCount->SetText(std::to_string(board->storePackList.size()) + "/" +
                          std::to_string(StoreManager::Instance().totalGridCount()));
}

void UIPanel_Merge::RefreshStoreStrip() {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  if (!StoreStrip || !board || !mergeController) return;
  // After the player has taken out an item, the strip stays for a moment, so that they can take out several
  // items by quick taps. If they stop, it gives way to the text about the last item.
  constexpr double Moment = 1.2;
  if (mergeController->isFromStrip && Clock::UnscaledTime() > lastStoreChange_ + Moment &&
      !Pointer::IsDown()) {
    mergeController->isFromStrip = false;
    // Ignores a late tap that was meant for the strip. It would hit a button of the info bar.
    if (StoreStrip->ActiveSelf()) {
      barRest_.Begin();
      barItem_ = mergeController->currentSelectItemData;
    }
  }
  StoreStrip->SetActive(board->LevelType == MergeLevelType::mainLine && !board->storePackList.empty() &&
                        (!mergeController->currentSelectItemData || mergeController->isFromStrip));
  if (!StoreStrip->ActiveSelf() || !isStoreChanged_) return;
  // Doesn't update the strip while the player drags an item out of it. If they don't drop the item on the
  // board, it returns to its old place in the strip.
  if (!mergeController->dragPanelTran->Object().AllInChildren<StoreItem>().empty()) return;
  isStoreChanged_ = false;
  const Ref<Node> slots = StoreStrip->GetNode().FindChild("Scroll View/Viewport/Content");
  slots->DestroyChildren();
  const AssetSystem& assets = AssetSystem::Instance();
  int32_t index = 0;
  for (const auto& item : board->storePackList) {
    const Ref<SceneObject> slot = assets.Instantiate(Consts::StoreItem, slots);
    if (!slot) return;
    assets.Instantiate(item->PrefabName, slot->GetNode(), Vec3(0), Vec3(0), Vec3(0.85f));
    slot->Get<StoreItem>()->InitItem(index++, item);
  }
  for (; index < StoreManager::Instance().totalGridCount(); ++index) assets.Instantiate("StorePlace", slots);
}

void UIPanel_Merge::RefreshStoreEffect(bool show) {
  if (!effect_Store) return;
  if (show)
    effect_Store->Play();
  else
    effect_Store->Stop(true);
}

}  // namespace tansy

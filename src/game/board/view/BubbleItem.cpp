#include "game/board/view/BubbleItem.h"

#include "engine/core/Node.h"
#include "engine/core/SceneObject.h"
#include "engine/effects/Particles.h"
#include "engine/tween/Tween.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/rules/MergeController.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/tools/ExtensionTool.h"

namespace tansy {

COMPONENT(BubbleItem)

void BubbleItem::InitWithData(const std::shared_ptr<MergeItemData>& item, Ref<MergeController> controller) {
  ItemData = item;
  mergeController = controller;
}

void BubbleItem::OnFrame() {
  if (!ItemData || !mergeController || !ExtensionTool::IsDateSmallerThanNow(ItemData->bubbleDieTime)) return;
  mergeController->EndBubble(ItemData, GetNode().Position(), MergeController::BubbleEnd::Broken);
  AssetSystem::Instance().UnspawnBubbleItem(this);
}

void BubbleItem::UnlockBubble() {
  if (!ItemData || !mergeController) return;
  mergeController->EndBubble(ItemData, GetNode().Position(), MergeController::BubbleEnd::Released);
  AssetSystem::Instance().UnspawnBubbleItem(this);
}

void BubbleItem::StopAllBubbleStates() {
  SetEnabled(false);
  Tween::StopAll(Ref<Component>(GetNode()));
  if (const auto particles = Object().GetInChildren<Particles>()) particles->Stop();
}

}  // namespace tansy

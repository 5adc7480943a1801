/*
 * Creates bubbles that float over the board, shows them again from saved data, and places what
 * comes out of them. A bubble's data is kept in the board's bubble list, apart from its view. When
 * content comes out, it goes to an empty cell if possible, otherwise to the reward box. Content
 * that isn't a board item is granted as an ordinary reward.
 */
#include "game/board/rules/MergeController.h"

#include <algorithm>

#include "engine/core/Node.h"
#include "engine/core/SceneObject.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/view/BubbleItem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tools/ExtensionTool.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

void MergeController::CreateBubbleItem(const std::string& prefabName, int32_t inbubbleSecond,
                                       Vec3 fromWorldPos) {
  const auto board = Board();
  const ItemRef item = MergeItemData::Create(prefabName, {0, 0});
  if (!board || !item) return;
  item->IsInBubble = true;
  // Stores a point in time instead of a countdown, so the bubble also ages while the game is
  // closed.
  item->bubbleDieTime = Osprey::Timer::TimerSystem::UtcNow().AddSeconds(inbubbleSecond);
  // Makes the item inactive while it is in the bubble: its cooldown doesn't run, it gives nothing on its own,
  // and it can't be fed.
  item->ChargeFinishDate = DateTime::Max;
  item->totalChargedCount_Auto = 0;
  item->canSwallow = false;
  board->AddDataToBubbleList(item);
  ShowBubble(item, fromWorldPos);
}

void MergeController::ShowBubble(const ItemRef& item, Vec3 worldPos) {
  // Without a root there is no view, but the bubble's data stays in the board's list.
  if (!bubbleRoot) return;
  const Ref<BubbleItem> view = AssetSystem::Instance().SpawnBubbleItem(bubbleRoot);
  if (!view) return;
  view->Object().SetActive(true);
  view->GetNode().SetPosition(worldPos);
  view->InitWithData(item, this);
}

// Returns true only if the bubble had expired and its substitute content was handed out. The data
// isn't removed from the bubble list here.
bool MergeController::CreateBubbleItemByLocalData(const ItemRef& bubble) {
  if (!bubble) return false;
  if (!ExtensionTool::IsDateSmallerThanNow(bubble->bubbleDieTime)) {
    ShowBubble(bubble, bubbleRoot ? bubbleRoot->Position() : Vec3(0));
    return false;
  }
  PlaceBubbleContent(MergeRewardItem::GetRandomItem(bubble->Definition->BubbleDieOutputPrefab));
  return true;
}

bool MergeController::TakeOutBubble(ItemRef bubble) {
  const auto board = Board();
  // A bubble that is no longer in the list gives false, so a caller that checks the result can't
  // take the same one out twice.
  if (!board || std::ranges::find(board->bubbleDataList, bubble) == board->bubbleDataList.end()) return false;
  if (currentSelectItemData == bubble) {
    HideWithTween_BoxSelected();
    SetCurrentSelectData(nullptr);
  }
  board->RemoveDataFromBubbleList(bubble);
  return true;
}

std::string MergeController::DropFromBubble(const std::string& prefabName, Vec3 worldPos, bool selected) {
  const MergeRewardItem content{prefabName, 1, ""};
  // `below` is the cell under the drop point, from which the search for an empty cell starts. The
  // conditions must keep this order, since each uses the result of the one before. If any fails,
  // the content is granted instead of being lost.
  Cell below, cell;
  if (content.IsRewardPrefab() && ConvertLocalPositionToGrid(worldPos, below) &&
      TryGetNearEmptyGrid(below, cell) &&
      CreateItem_FlyToGrid(prefabName, worldPos, cell, /*inbubbleSecond=*/0, /*isLocked=*/false, selected,
                           /*deafaultJump=*/false))
    return "";
  return GrantBubbleContent(content, worldPos);
}

void MergeController::PlaceBubbleContent(const MergeRewardItem& content) {
  Cell cell;
  // There is no drop point here, so the search starts at the fixed cell {1, 1}.
  if (content.IsRewardPrefab() && TryGetNearEmptyGrid({1, 1}, cell) &&
      CreateItem_InGridDirectly(content.name, cell, false))
    return;
  GrantBubbleContent(content, Vec3(0));
}

// Returns the item's name only if it went to the reward box, otherwise an empty string. A board
// must exist, because its level name selects the queue.
std::string MergeController::GrantBubbleContent(const MergeRewardItem& content, Vec3 worldPos) {
  if (!content.IsValidReward()) return "";
  if (content.IsRewardPrefab()) {
    // Passes false because the next line refreshes the box itself, which also happens at once
    // while a `Batch` delays the save.
    RewardBoxManager::Instance().AddRewardItem(Board()->LevelName, content, false);
    RefreshRewardBox();
    return content.name;
  }
  GrantRewards({content}, "bubble", worldPos, Board()->LevelName);
  return "";
}

}  // namespace tansy

/*
 * Fills a reusable row of the book with one chain and keeps its progress text and completion mark
 * current. Setting a chain runs in a fixed order: create missing cells, give each its item, then
 * read the saved states and count the discovered ones. Later, a cell whose present was opened
 * reports back here, which raises the count and may tell the panel to drop the chain.
 */
#include "game/book/CollectionsFrame.h"

#include <algorithm>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Text.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/book/CollectionFrameData.h"
#include "game/book/CollectionItems.h"
#include "game/book/UIPanel_Collection.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"

namespace tansy {

namespace {

constexpr const char* DiscoveredTerm = "Obj/Main/Illustration/Text2";

}  // namespace

COMPONENT(CollectionsFrame)
MEMBERS_OF(CollectionsFrame, frameTitle, discoveredProgress, fullDiscoveredIcon, itemParentTF, spawnPosition,
           itemXOffset, itemYOffset, eachLineMaxCount)

void CollectionsFrame::SetupFrameInformation(Ref<UIPanel_Collection> manager,
                                             std::shared_ptr<CollectionFrameData> record) {
  // Another frame may have taken over the old record in the meantime. The link is cleared only if
  // it still points here, so that the other frame's link survives.
  if (frameData && frameData->item == this) frameData->item = nullptr;
  collectionsManager = manager;
  frameData = std::move(record);
  frameData->item = this;
  itemTotalCount = frameData->itemTotalCount;
  CreateItems();
  SetupItemInformation();
  RefreshItemState();
}

void CollectionsFrame::CreateItems() {
  while (static_cast<int32_t>(collectionItemList.size()) < itemTotalCount) {
    const Ref<SceneObject> cell =
        AssetSystem::Instance().Instantiate(Consts::UI_CollectionItem, itemParentTF);
    // A failed creation leaves the list as long as before, so without this exit the loop would
    // never end.
    if (!cell) break;
    collectionItemList.push_back(cell->Get<CollectionItems>());
  }
  CalculateItemPositionByCount(static_cast<int32_t>(collectionItemList.size()));
}

// With the default layout of four columns, the cell with index 5 gets column 1 and row 1, so it
// sits at (-296 + 199, 150 - 200) = (-97, -50).
void CollectionsFrame::CalculateItemPositionByCount(int32_t itemCount) {
  for (int32_t i = 0; i < itemCount; ++i) {
    const auto column = static_cast<float>(i % eachLineMaxCount),
               row = static_cast<float>(i / eachLineMaxCount);
    collectionItemList[static_cast<size_t>(i)]->GetRect()->SetAnchoredPos(
        Vec2(spawnPosition) + Vec2(column * itemXOffset, -row * itemYOffset));
  }
}

void CollectionsFrame::SetupItemInformation() {
  const auto& chain = frameData->chain->Chain;
  auto next = chain.begin();
  int32_t place = 0;
  for (const Ref<CollectionItems>& cell : collectionItemList) {
    // Skip items that are no longer in the tables, without leaving a gap.
    next = std::find_if(next, chain.end(), [](const auto& item) { return item != nullptr; });
    cell->Object().SetActive(next != chain.end());
    // `place` advances only for items that are shown: a chain of A, null, B gives the indexes 0
    // and 1.
    if (next != chain.end()) cell->SetItemData({place++, *next++, this});
  }
}

void CollectionsFrame::RefreshItemState() {
  currentUnlockCount = 0;
  for (const Ref<CollectionItems>& cell : collectionItemList) {
    // A spare cell may keep the name of an item from an earlier chain, which must not count here.
    if (!cell->Object().ActiveSelf()) continue;
    cell->RefreshItemState(BookSaveSystem::StateOf(cell->ItemName));
    if (cell->DiscoveryState == MergeItemDiscoveryState::Discovered) ++currentUnlockCount;
  }
  RefreshFrameText();
}

void CollectionsFrame::RefreshFrameText() {
  frameTitle->SetText(Texts::Get(frameData->frameTile));
  discoveredProgress->SetText(Format(Texts::Get("Formats/Count"), Texts::Get(DiscoveredTerm),
                                     Format("{0}/{1}", currentUnlockCount, itemTotalCount)));
  fullDiscoveredIcon->SetActive(currentUnlockCount >= itemTotalCount);
}

void CollectionsFrame::ItemCalimed() {
  // The cell has already saved and redrawn itself, so adding one replaces reading all states
  // again.
  ++currentUnlockCount;
  RefreshFrameText();
  if (fullDiscoveredIcon->ActiveSelf()) Tween::Punch(fullDiscoveredIcon->GetNode(), Vec3(0.4f), 0.5f);
  TryRemoveClaimedDict();
}

void CollectionsFrame::TryRemoveClaimedDict() {
  if (!BookSaveSystem::HasNews(*frameData->chain))
    collectionsManager->TryRemoveFrameDict(frameData->frameTile);
}

}  // namespace tansy

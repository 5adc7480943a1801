/*
 * Shows the picture of a dish and how much of it has been eaten. `InitWithData` may come before or
 * after `OnBegin`: before it, the data is only stored and `OnBegin` draws it; afterwards, it is
 * drawn at once.
 */
#include "game/board/view/SwallowItem.h"

#include "game/board/record/MergeItemData.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

COMPONENT(SwallowItem)
MEMBERS_OF(SwallowItem, _itemTrans, _itemCout, _itemComplete)

void SwallowItem::OnBegin() {
  hasStart = true;
  InitUI();
}

void SwallowItem::InitWithData(const std::shared_ptr<const MergeItemData>& data, const std::string& name) {
  ItemData = data;
  _prefabName = name;
  if (hasStart) InitUI();
}

void SwallowItem::InitUI() {
  AssetSystem::Instance().DestorySceneObject(_prefabName, _itemObj);
  _itemObj = nullptr;
  if (!ItemData) return;
  _itemObj = AssetSystem::Instance().Instantiate(_prefabName, _itemTrans, Vec3(0), Vec3(0), Vec3(1));
  const int32_t* const needed = ItemData->curSwallowItemDic.Find(_prefabName);
  const int32_t* const found = ItemData->swallowedItemDic.Find(_prefabName);
  const int32_t eaten = found ? *found : 0;
  // With 2 of 3 eaten, the text is "2/3"; at 3 the tick replaces it. A dish that isn't needed
  // never counts as done.
  const bool isDone = needed && eaten >= *needed;
  _itemCout->SetText(needed ? Format("{0}/{1}", eaten, *needed) : "-/-");
  _itemCout->Object().SetActive(!isDone);
  _itemComplete->SetActive(isDone);
}

}  // namespace tansy

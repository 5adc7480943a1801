/*
 * Supplies a recycling list with rows. Init stores the records and two callbacks, then registers
 * this object as the list's source. The list then asks for counts, heights and rows by data index,
 * and GetCellView notes in each record which row it was given, so that WrapContent can refill rows
 * in place.
 */
#include "game/events/battle_pass/UIDrag_GoldReward.h"

#include <utility>

namespace tansy {

COMPONENT(UIDrag_GoldReward)

void UIDrag_GoldReward::Init(const Ref<SceneObject>& viewport, std::vector<BatterPassItemData> records,
                             const std::string& rowTemplate, Create create, Refresh refresh) {
  mTrans = GetNode();
  mPanel = viewport->GetRect();
  mScrollRect = viewport->Get<ScrollView>();
  itemArray = std::move(records);
  rowTemplate_ = rowTemplate;
  createItem = std::move(create);
  onRefreshItem = std::move(refresh);
  viewport->Get<RecyclingList>()->SetSource(this);
}

void UIDrag_GoldReward::WrapContent() {
  // A reused row stays noted in its old records. If a row showed index 2 and now shows 9, both
  // records hold it, but DataIndex() matches 9 alone. The loop runs over a copy, so a callback may
  // change itemArray.
  for (const BatterPassItemData& record : std::vector(itemArray))
    if (record.item && record.item->DataIndex() == record.realIndex)
      UpdateItem(record.item, record.realIndex);
}

void UIDrag_GoldReward::SpringToItem(int32_t index, float seconds) {
  mPanel->Get<RecyclingList>()->JumpTo(index, {{.seconds = seconds}});
}

int UIDrag_GoldReward::GetNumberOfCells(RecyclingView& /*view*/) {
  return static_cast<int>(itemArray.size());
}

float UIDrag_GoldReward::GetCellViewSize(RecyclingView& /*view*/, int dataIndex) {
  return static_cast<float>(itemArray[static_cast<size_t>(dataIndex)].itemHeight);
}

Ref<RecyclingCell> UIDrag_GoldReward::GetCellView(RecyclingView& view, int dataIndex, int /*cellIndex*/) {
  Ref<RecyclingCell> row = view.TakeFree();
  if (!row) row = createItem(rowTemplate_, mTrans);
  itemArray[static_cast<size_t>(dataIndex)].item = row;
  if (row) UpdateItem(row, dataIndex);
  return row;
}

}  // namespace tansy

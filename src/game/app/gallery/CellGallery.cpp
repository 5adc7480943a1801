/*
 * Fills the cells of a scene with fixed sample data, so that cells of one type show different
 * states side by side. OnBegin first checks that the item tables are loaded, then runs three
 * functions that go through the scene by cell type. A cell's index among those of its type picks
 * its sample, so reordering the scene changes what each cell shows. Where a list is read with
 * at(), a cell beyond its end throws std::out_of_range.
 */
#include "game/app/gallery/CellGallery.h"

#include "base/DateTime.h"
#include "engine/assets/Assets.h"
#include "game/board/bags/ItemBg_Storage.h"
#include "game/board/bags/Item_SpecialStorage.h"
#include "game/board/bags/Item_Storage.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/tips/ShowBagReward.h"
#include "game/board/tips/UI_NewDailyTaskInfoItem.h"
#include "game/profile/mail/Item_Mail.h"
#include "game/widgets/cells/DailyItem.h"
#include "game/widgets/cells/ItemDraw.h"
#include "game/widgets/cells/Item_Reward.h"
#include "game/widgets/cells/NumItem.h"
#include "game/widgets/cells/RewardItem.h"
#include "game/widgets/legacy/HeadIcon.h"
#include "sdk/online/mail/MailData.h"

namespace tansy {

COMPONENT(CellGallery)

namespace {

const std::vector<MergeRewardItem> Rewards{{"coins", 250}, {"A_a6", 1}, {"gems", 15}, {"ToolBox_1", 2}};

/// Calls `fill` for each component of the type `Cell` in the scene. Passes the component and its index.
template <class Cell, class Fill>
void FillEach(const SceneObject& scene, Fill fill) {
  size_t place = 0;
  for (const Ref<Cell>& cell : scene.AllInChildren<Cell>()) fill(*cell, place++);
}

void FillRewards(const SceneObject& scene) {
  FillEach<RewardItem>(scene, [](RewardItem& cell, size_t i) { cell.Create(Rewards.at(i), 220, 200); });
  FillEach<Item_Reward>(
      scene, [](Item_Reward& cell, size_t i) { cell.SetData(Rewards.at(i), true, static_cast<int>(i)); });
  FillEach<DailyItem>(scene, [](DailyItem& day, size_t i) {
    using enum DailyItem::SignType;
    // The division drops the remainder: days 0 and 1 get the first reward, days 2 and 3 the first
    // two.
    day.RefreshItem(std::vector{Finish, Active, Lock, Lock}.at(i),
                    {Rewards.begin(), Rewards.begin() + i / 2 + 1});
  });
  FillEach<ShowBagReward>(scene, [](ShowBagReward& bubble, size_t) {
    for (size_t i = 0; i < bubble.infoItems.size(); ++i) {
      // The number of visible lines must match the 2 passed to FixBackgroundPos below. Further
      // lines are hidden, though they still receive a text.
      bubble.infoItems[i]->Object().SetActive(i < 2);
      bubble.infoItems[i]->Info(i == 0 ? "A_b5" : "Energy", "2 - 5");
    }
    bubble.FixBackgroundPos(2);
  });
}

void FillStorage(const SceneObject& scene) {
  FillEach<ItemBg_Storage>(scene, [](ItemBg_Storage& slot, size_t i) {
    // Slot 4 passes false here like most others, and is then changed by the second call.
    slot.RefreshGridBg(i == 3);
    if (i == 4) slot.RefreshBuyGrid();
  });
  FillEach<Item_Storage>(scene, [](Item_Storage& cell, size_t i) {
    const std::string item = std::vector{"A_a7", "A_b4", "ConA_1"}.at(i);
    Assets::Instantiate(item, cell.GetNode());
    // The item has no data if the scene was opened without loading the game's tables.
    if (const auto data = MergeItemData::Create(item, {1, 1})) cell.RefreshItem(nullptr, data, &cell);
  });
  FillEach<Item_SpecialStorage>(scene, [](Item_SpecialStorage& cell, size_t i) {
    // Four cells pair both items with both counts: ToolBox_1 with 1 and 99, then ConA_4 with 1 and
    // 99.
    cell.SetData(nullptr, i < 2 ? "ToolBox_1" : "ConA_4", i % 2 == 0 ? 1 : 99, i < 2);
  });
  FillEach<Item_Mail>(scene, [](Item_Mail& row, size_t i) {
    const auto mail = std::make_shared<Osprey::Mail::MailData>();
    mail->subtype = i == 0 ? "gift" : "news";
    mail->record_time = DateTime(2025, 3, 9).UnixMilliseconds();
    row.Refresh(nullptr, mail);
  });
}

void FillDraws(const SceneObject& scene) {
  FillEach<NumItem>(scene, [](NumItem& step, size_t i) { step.Init(static_cast<int>(i), i == 2); });
  FillEach<ItemDraw>(scene, [](ItemDraw& box, size_t i) {
    box.RefreshLockUI(static_cast<int>(i));
    // Box 0 gets only the lock state. Boxes 1 and 2 open with the rewards at their own index, A_a6
    // and gems, and only box 1 passes true. Box 3 replaces its reward with GameOver.
    if (i > 0) box.Start(box.RefreshOpenUI(i == 3 ? MergeRewardItem{"GameOver", 1} : Rewards.at(i), i == 1));
  });
  FillEach<HeadIcon>(scene, [](HeadIcon& head, size_t i) { head.SetFaceBookId("", static_cast<int>(i)); });
}

}  // namespace

void CellGallery::OnBegin() {
  // Without the game's tables, for example if only this scene was opened, there are no items to show.
  if (!MergeItemDefinition::Find(Rewards.at(1).name)) return;
  FillRewards(Object());
  FillStorage(Object());
  FillDraws(Object());
}

}  // namespace tansy

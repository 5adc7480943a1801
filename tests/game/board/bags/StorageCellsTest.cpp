/*
 * Tests the cells of the bag's panel one at a time, and the mail row, each made from its own
 * prefab. The panel is instantiated only as the owner that the cells are given, and is never shown
 * through UISystem. Taps on a cell change the real bag lists, the slot count and the gems, and the
 * tests read these back together with what the cell displays. The constructor provides an empty
 * current board and a controller, so items that leave a bag have somewhere to go.
 */
#include "engine/assets/Assets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/board/bags/ItemBg_Storage.h"
#include "game/board/bags/Item_SpecialStorage.h"
#include "game/board/bags/Item_Storage.h"
#include "game/board/bags/StorageDefinition.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/bags/UIPanel_Store.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/profile/mail/Item_Mail.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/online/mail/MailData.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class StorageCellsTest : public GameTest {
 protected:
  StorageCellsTest() {
    MergeLevelManager& boards = MergeLevelManager::Instance();
    // The test and the game share one board object, so lists that a test fills through `board` are
    // the ones the cells work on.
    boards.CurrentMapData = board = boards.totalMapDataDict.At(MergeLevelManager::MapName_Main);
    board->itemDataDict.Clear();
    Scene::Create("Rules")->Add<MergeController>()->SetMergeSystem({});
  }

  template <class Cell>
  static Ref<Cell> Make(const std::string& name) {
    return Assets::Instantiate(name, UISystem::Instance().topRootTran)->Get<Cell>();
  }
  static std::shared_ptr<MergeItemData> Item(const std::string& name) {
    return MergeItemData::Create(name, {1, 1});
  }

  // Made before the constructor's body runs, so before the current board is set.
  Ref<UIPanel_Store> panel = Make<UIPanel_Store>("UIPanel_Store");
  std::shared_ptr<MergeMapData> board;
};

TEST_F(StorageCellsTest, SlotsAreBoughtOneByOneUpToTheLast) {
  const Ref<ItemBg_Storage> slot = Make<ItemBg_Storage>("ItemBG_Storage");
  slot->SetParent(panel);
  slot->RefreshBuyGrid();
  Frame();
  EXPECT_EQ(slot->m_UnLockCost->GetText(), "10");
  Tap(slot->m_UnLockBtn->Object());
  EXPECT_EQ(StoreManager::Instance().commonGridCount, 6);
  EXPECT_EQ(Currencies::Gems(), 90);

  Currencies::SetCurrencyAmount(CurrencyID::Gems, 1000);
  int32_t& count = StoreManager::Instance().commonGridCount;
  // One slot is left to buy, but the button is clicked twice. The second click must neither raise
  // the count nor cost anything: 1000 gems less 200 for the last slot leaves 800.
  count = *StorageDefinition::MaxGridNum - 1;
  slot->UnlockBtnClick();
  slot->UnlockBtnClick();
  Frame();
  // The values are read after a kill, so they also prove that the purchase was saved.
  Kill();
  EXPECT_EQ(StoreManager::Instance().commonGridCount, *StorageDefinition::MaxGridNum);
  EXPECT_EQ(Currencies::Gems(), 800);
}

TEST_F(StorageCellsTest, StoredItemReturnsToTheBoardOnlyOnce) {
  const auto item = Item("A_a1");
  board->storePackList = {item, Item("A_a2")};
  const Ref<Item_Storage> cell = Make<Item_Storage>("Item_Storage");
  // The panel has to list the cell, because the end of the test checks that the cell was removed
  // from this list.
  panel->storeItemList = {cell};
  cell->RefreshItem(panel, item, cell);
  Tap(cell->Object());
  // The second tap comes while the cell still exists. It must not put the item on the board again
  // or take A_a2 out of the bag.
  Tap(cell->Object());
  EXPECT_EQ(board->itemDataDict.Count(), 1u);
  EXPECT_EQ(board->storePackList.size(), 1u);
  Run(0.5f);
  EXPECT_FALSE(cell);
  EXPECT_TRUE(panel->storeItemList.empty());
}

TEST_F(StorageCellsTest, ToolCanBeTakenOutOnceItsLevelIsReached) {
  board->toolsPackList = {Item("ToolBox_1"), Item("ToolBox_1")};
  const Ref<Item_SpecialStorage> cell = Make<Item_SpecialStorage>("item_SpecialStorage");
  // In order: the number left, whether the button works, the opacity, whether the lock is shown,
  // and whether the info is shown.
  const auto look = [&cell] {
    return std::tuple(cell->t_Num->GetText(), cell->btn_Item->Enabled(), cell->canvas->Alpha(),
                      cell->go_lock->ActiveSelf(), cell->info->Object().ActiveSelf());
  };
  // The tool needs level 3, which the player hasn't reached. The lock is shown, but the button
  // stays enabled.
  cell->SetData(panel, "ToolBox_1", 3, true);
  EXPECT_EQ(look(), std::tuple("2", true, 1.0f, true, false));
  GameManager::Instance()->playerData->CurrentExpLevel = 3;
  // The new level shows once the cell is refreshed.
  cell->Refresh();
  EXPECT_EQ(look(), std::tuple("2", true, 1.0f, false, true));
  for (const char* const left : {"1", "0"}) {
    Tap(cell->btn_Item->Object());
    EXPECT_EQ(cell->t_Num->GetText(), left);
  }
  // With none left, the button is disabled and the cell fades, but the lock doesn't come back.
  EXPECT_EQ(look(), std::tuple("0", false, 0.6f, false, true));
  EXPECT_EQ(board->itemDataDict.Count(), 2u);
}

TEST_F(StorageCellsTest, MailRowShowsItsKindAndDate) {
  // A mail without a subtype looks like a gift.
  for (const auto& [subtype, picture] : std::vector<std::pair<std::string, std::string>>{
           {"", "GiftBox"}, {"gift", "GiftBox"}, {"news", "Envelop"}}) {
    const Ref<Item_Mail> row = Make<Item_Mail>("Item_Mail");
    const auto mail = std::make_shared<Osprey::Mail::MailData>();
    mail->subtype = subtype;
    mail->record_time = DateTime(2025, 3, 9).UnixMilliseconds();
    row->Refresh(nullptr, mail);
    EXPECT_EQ(row->img_Scene->GetSprite()->name, picture);
    EXPECT_EQ(row->t_Time->GetText(), "Sent: Mar 09,2025");
  }
}

}  // namespace
}  // namespace tansy

/*
 * Shows three packs of rewards side by side with a countdown, and adds a map entry that opens
 * them. `CombinatieGiftManager` holds the rewards, the remaining time and whether the offer is
 * open. The panel reads these, and passes the player's choice back to the manager before it
 * closes.
 */
#include "game/economy/gifts/UIPanel_CombinatieGift.h"

#include "engine/assets/Texts.h"
#include "game/economy/gifts/CombinatieGiftManager.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"

namespace tansy {

COMPONENT(Item_CombinatieGift)
MEMBERS_OF(Item_CombinatieGift, Icon, t_count)
COMPONENT(UIPanel_CombinatieGift)
DERIVED_MEMBERS_OF(UIPanel_CombinatieGift, UIPanelBase, t_title, t_time, trans_gift1, trans_gift2,
                   trans_gift3, trans_gift1Item, trans_gift2Item, trans_gift3Item, btn_gift1Buy, btn_gift2Buy,
                   btn_gift3Buy, btn_buyAll, btn_Close)

namespace {

constexpr const char* PickACrateTerm = "Obj/Chain/GiftBagDescribe5";

Wording TimeLeft() {
  return MyTimer::ReturnTextUntilSecond_MaxShowTwo(CombinatieGiftManager::Instance().GetLeftTime());
}

const AddMapEntry CombinatieGiftEntry({.button = "Btn_CombinatieGift",
                                       .tap = MapEntry::Opens(Consts::UIPanel_CombinatieGift),
                                       .isShown = [] { return CombinatieGiftManager::Instance().IsOpen(); },
                                       .label = &TimeLeft});

/// Shows the rewards of a pack in its cells. Hides the pack if it has no rewards.
void FillPack(const std::vector<MergeRewardItem>& rewards, const Ref<SceneObject>& pack,
              const Ref<Node>& parent, UIPanel_CombinatieGift::Cells& cells) {
  pack->SetActive(!rewards.empty());
  for (size_t i = 0; i < rewards.size(); ++i) {
    // Refreshing the panel reuses the cells that it already has. For 4 rewards and 3 cells,
    // indexes 0 to 2 refill a cell and index 3 creates one.
    if (i == cells.size())
      cells.push_back(
          AssetSystem::Instance().Instantiate("Item_CombinatieGift", parent)->Get<Item_CombinatieGift>());
    cells[i]->SetData(rewards[i]);
  }
}

}  // namespace

void UIPanel_CombinatieGift::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  const Ref<Button> buttons[] = {btn_buyAll, btn_gift1Buy, btn_gift2Buy, btn_gift3Buy};
  // The place of a button in the array is the number that `BuyGift` receives: 0 for all three
  // packs, 1 to 3 for a single one. If the array were reordered, the buttons would take the wrong
  // packs.
  for (int32_t pack = 0; pack < 4; ++pack)
    TakeBy(buttons[pack], [this, pack] {
      CombinatieGiftManager::Instance().BuyGift(pack, nullptr);
      UISystem::Instance().HideUI(this);
    });
}

Routine UIPanel_CombinatieGift::OnShowUI() {
  t_title->SetText(Texts::Get(PickACrateTerm));
  RefreshInfo();
  t_time->SetText(TimeLeft());
  if (CombinatieGiftManager::Instance().IsOpen())
    Open();
  else
    // The offer ended while the panel was waiting to open.
    UISystem::Instance().HideUI(this);
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_CombinatieGift::RefreshInfo() {
  const CombinatieGiftManager& gifts = CombinatieGiftManager::Instance();
  FillPack(gifts.GiftList1(), trans_gift1, trans_gift1Item, ItemList1);
  FillPack(gifts.GiftList2(), trans_gift2, trans_gift2Item, ItemList2);
  FillPack(gifts.GiftList3(), trans_gift3, trans_gift3Item, ItemList3);
}

// Asks the manager again after updating the countdown, so that a panel left open closes once the
// offer has ended.
void UIPanel_CombinatieGift::OnSecond() {
  t_time->SetText(TimeLeft());
  if (!CombinatieGiftManager::Instance().IsOpen()) UISystem::Instance().HideUI(this);
}

}  // namespace tansy

/*
 * Draws one exchange entry and picks the button that fits its state. `SetData` can be called again
 * on the same cell: it reloads the icons only for other items, but sets texts and buttons each
 * time. A click on `btn_show` runs `showAction`, then opens the main board.
 */
#include "game/events/dungeons/UI_Exchange_Item.h"

#include "engine/assets/Texts.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/shell/names/Terms.h"

namespace tansy {

namespace {

// The label of `btn_NoComplete`, which is shown once the reward has been taken.
constexpr const char* DoneTerm = "Obj/Dungeon/Function1Button2";

}  // namespace

COMPONENT(UI_Exchange_Item)
MEMBERS_OF(UI_Exchange_Item, btn_exchange, btn_NoComplete, btn_show, text_exchange, text_noComplete,
           text_show, needItemContainer, rewardItemContainer, needItemInfo, rewardItemInfo, txt_need_num,
           txt_reward_num, t_rewardName)

void UI_Exchange_Item::OnCreate() {
  btn_show->Clicked.Add(this, [this] {
    if (showAction) showAction();
    MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
  });
}

void UI_Exchange_Item::SetData(const ExchangeSystem::ExchangeData& entry) {
  // Only the names decide whether icons are loaded again. If the same item is needed 3 times
  // instead of 2, just the number below changes.
  if (entry.needItem.name != strLastNeedItem || entry.rewardItem.name != strLastRewardItem) {
    strLastNeedItem = entry.needItem.name;
    strLastRewardItem = entry.rewardItem.name;
    ShowItem(need_, entry.needItem, needItemContainer, needItemInfo);
    ShowItem(reward_, entry.rewardItem, rewardItemContainer, rewardItemInfo);
  }
  txt_need_num->SetText("X" + std::to_string(entry.needItem.num));
  txt_reward_num->SetText("X" + std::to_string(entry.rewardItem.num));
  t_rewardName->SetText(Texts::Get(Terms::Rewards));
  text_exchange->SetText(Texts::Get(Terms::Exchange));
  text_noComplete->SetText(Texts::Get(DoneTerm));
  text_show->SetText(Texts::Get(Terms::Show));

  // A completed entry is never looked up on the board. An open one gives `btn_exchange` if the
  // item is there and `btn_show` if not, so exactly one of the three buttons is active.
  const bool isThere = !entry.IsRewarad && ExchangeSystem::IsOnBoard(entry.needItem);
  btn_exchange->SetInteractable(!entry.IsRewarad);
  btn_exchange->Object().SetActive(isThere);
  btn_NoComplete->Object().SetActive(entry.IsRewarad);
  btn_show->Object().SetActive(!entry.IsRewarad && !isThere);
}

void UI_Exchange_Item::ShowItem(IconSlot& slot, const MergeRewardItem& item, const Ref<Node>& container,
                                const Ref<ShowItemInfo>& info) {
  slot.ShowLater(item.ShowRewardPrefabName(), container, [](Ref<SceneObject> icon) {
    // The icon comes later and can be null, so scale and position are set here and not after the
    // call.
    if (!icon) return;
    icon->GetNode().SetLocalScale(0.9f);
    icon->GetNode().SetLocalPosition({0, 0, 0});
  });
  info->RefreshPrefabName(item.name);
}

}  // namespace tansy

/*
 * Shows the gift that `PushGiftManager` has on offer, and adds a button on the map and one on the
 * board that open it. When shown, the panel keeps its own copy of the gift. The countdown, the
 * cells and the purchase work from this copy, because the manager may switch to another gift in
 * the meantime. Cells with a reward are then arranged in centred rows.
 */
#include "game/economy/gifts/UIPanel_PushGift.h"

#include "engine/assets/Texts.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/packs/PackGrant.h"
#include "game/economy/packs/RewardGrid.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"

namespace tansy {

COMPONENT(UIPanel_PushGift)
DERIVED_MEMBERS_OF(UIPanel_PushGift, UIPanelBase, text_title, t_LeftTime, btn_Close, btn_Buy, rect_RewardBg,
                   itemRoot, t_ItemNum, showItemInfos)

namespace {

Wording GiftTimeLeft() { return PushGiftManager::Instance().GetPushGiftLeftTime(); }

const AddMapEntry PushGiftEntry({.button = "BTN_PushGift",
                                 .tap = MapEntry::Opens(Consts::UIPanel_PushGift),
                                 .isShown = [] { return PushGiftManager::Instance().hasGift; },
                                 .label = &GiftTimeLeft});
/// The button on the board's screen that opens `UIPanel_PushGift`. Hidden while `GiftPackageManager` offers
/// another gift.
const AddMapEntry GiftOnBoard({.button = "Btn_PushGift",
                               .tap = MapEntry::Opens(Consts::UIPanel_PushGift),
                               .isShown =
                                   [] {
                                     return !GiftPackageManager::Instance().HasOffer() &&
                                            PushGiftManager::Instance().hasGift;
                                   },
                               .label = &GiftTimeLeft,
                               .screen = MapEntry::Screen::Board});

}  // namespace

void UIPanel_PushGift::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  TakeBy(btn_Buy, [this] { Buy(); });
}

Routine UIPanel_PushGift::OnShowUI() {
  const PushGiftManager& gifts = PushGiftManager::Instance();
  text_title->SetText(Texts::Get("Obj/DailyPush/Title"));
  if (gifts.hasGift) {
    shownGift_ = gifts.curPushGift;
    ShowTimeLeft();
    RefreshRewardItem(shownGift_.rewardList);
    Open();
  } else {
    // The offer ended while the panel was waiting to open.
    UISystem::Instance().HideUI(this);
  }
  co_await UIPanelBase::OnShowUI();
}

// Uses the end time of the panel's copy, so the countdown still belongs to the rewards on screen
// after the manager has chosen another gift.
void UIPanel_PushGift::ShowTimeLeft() { t_LeftTime->SetText(MyTimer::TextUntil(shownGift_.endTime)); }

void UIPanel_PushGift::RefreshRewardItem(const std::vector<MergeRewardItem>& rewards) {
  icons_.resize(itemRoot.size());
  std::vector<Ref<Node>> cells;
  // `t_ItemNum` and `showItemInfos` are read with the same index, so both need an entry for each
  // root that gets a reward.
  for (size_t i = 0; i < itemRoot.size(); ++i) {
    const Ref<Node> cell = itemRoot[i]->Parent();
    cell->Object().SetActive(i < rewards.size());
    if (i >= rewards.size()) continue;
    icons_[i].Show(rewards[i], itemRoot[i], t_ItemNum[i], "");
    cells.push_back(cell);
    showItemInfos[i]->ExplainBag(rewards[i].name);
  }
  LayoutItems(cells);
}

// Up to 4 cells form one row, while 5 or 6 are split into 3 above and the rest below. For more
// than 6, the background's `RewardGrid` is enabled if there is one, and no positions are set here.
// For fewer, it is disabled.
void UIPanel_PushGift::LayoutItems(const std::vector<Ref<Node>>& cells) {
  constexpr float Step = 180;
  constexpr size_t MostInARow = 4, InTheFirstOfTwo = 3, MostPlaced = 6;
  const size_t count = cells.size();
  const bool isOneRow = count <= MostInARow;
  rect_RewardBg->SetSize(Vec2(780, isOneRow ? Step : 2 * Step));
  if (const Ref<RewardGrid> grid = rect_RewardBg->Get<RewardGrid>()) grid->SetEnabled(count > MostPlaced);
  if (count > MostPlaced) return;
  const size_t firstRow = isOneRow ? count : InTheFirstOfTwo;
  for (size_t i = 0; i < count; ++i) {
    const bool isFirst = i < firstRow;
    const size_t column = isFirst ? i : i - firstRow;
    const size_t columns = isFirst ? firstRow : count - firstRow;
    // Centres the row around x = 0: three columns are placed at -180, 0 and 180, and two at -90
    // and 90. Of two rows, the upper one is at y = 270 and the lower one at 90.
    const float x = Step * (static_cast<float>(column) - static_cast<float>(columns - 1) / 2);
    cells[i]->SetLocalPosition(Vec3(x, isFirst && !isOneRow ? 1.5f * Step : Step / 2, 0));
  }
}

void UIPanel_PushGift::Buy() {
  PushGiftManager& gifts = PushGiftManager::Instance();
  // Only grant the gift that the panel shows. A level-up may have replaced the gift on offer.
  if (gifts.hasGift && gifts.curPushGift == shownGift_) {
    GrantPack(shownGift_.rewardList, shownGift_.saveId);
    // Marks the gift as taken and lets the manager choose the next one. The comparison above has
    // to come first, because `curPushGift` may be a different gift after this call.
    gifts.BuyCurPushGift();
  }
  UISystem::Instance().HideUI(this);
}

}  // namespace tansy

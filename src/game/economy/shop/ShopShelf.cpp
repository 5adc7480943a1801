/*
 * Fills a shelf's cards with packs, sells them and replaces them when their time is up. The first
 * `RefreshUIData` also subscribes `UpdateLeftTime` to the timer, and successful purchases and
 * restocks lead back to `RefreshUIData`. What differs between shelves comes from `GetStock`, whose
 * member pointers select the list and the functions of `ShopSystem`.
 */
#include "game/economy/shop/ShopShelf.h"

#include <algorithm>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/ui/layout/Layout.h"
#include "game/economy/shop/UI_Shop_NormalItem.h"
#include "game/shell/time/MyTimer.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

MEMBERS_OF(ShopShelf, t_title, t_TimeDesc, t_LeftTime, f_space, f_extraSpece, autoSizeList)

using Osprey::Timer::TimerSystem;

void ShopShelf::RefreshUIData(const ShopSystem::Shelf& packs) {
  // Subscribes only once: this method runs again after purchases and restocks, and further
  // subscriptions would repeat the update within the same second.
  if (!std::exchange(isinitTimeClock, true))
    TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &ShopShelf::UpdateLeftTime);
  const Stock& stock = GetStock();
  endTime = (ShopSystem::Instance().*stock.nextRestock)();
  t_title->SetText(Texts::Get(stock.title));
  for (const CardRef& card : Cards()) card->Object().SetActive(false);
  for (const ShopSystem::ShopPack& pack : packs) {
    const CardRef card = CardFor(pack->saveID);
    if (!card) continue;
    // The callback keeps a reference to `stock`, so `GetStock` must return an object that outlives
    // it, not a temporary.
    card->SetItemInfo(pack,
                      [shelf = Ref<ShopShelf>(this), &stock](const ShopSystem::ShopPack& bought, Vec3 from) {
                        Buy(shelf, stock, bought, from);
                      });
    card->Object().SetActive(true);
  }
  AutoChangeSize_vertical();
  ShowLeftTime();
}

void ShopShelf::Buy(const Ref<ShopShelf>& shelf, const Stock& stock, const ShopSystem::ShopPack& pack,
                    Vec3 from) {
  ShopSystem& shop = ShopSystem::Instance();
  const auto refresh = [&] {
    if (shelf) shelf->RefreshUIData(shop.*stock.packs);
  };
  // Don't sell a pack that the last restock has removed from the shelf. Packs for a video are an exception,
  // since the player has already watched the video.
  const bool isGone = std::ranges::find(shop.*stock.packs, pack) == (shop.*stock.packs).end() &&
                      pack->currencyID != CurrencyID::AD;
  if (isGone || pack->IsSoldOut()) return refresh();
  shop.BuyShopItem(stock.tag, pack, from, refresh,
                   [&] { Currencies::NotEnoughCoinsOrGems(pack->currencyID); });
}

void ShopShelf::UpdateLeftTime() {
  ShopSystem& shop = ShopSystem::Instance();
  const Stock& stock = GetStock();
  // `isDue` checks the saved time again, so an outdated `endTime` alone doesn't replace the packs.
  if (endTime != DateTime::Min && endTime < TimerSystem::ServerUtcNow() && (shop.*stock.isDue)()) {
    (shop.*stock.restock)();
    return RefreshUIData(shop.*stock.packs);
  }
  ShowLeftTime();
}

void ShopShelf::ShowLeftTime() {
  if (!t_LeftTime) return;
  t_LeftTime->Object().SetActive(endTime != DateTime::Min);
  if (endTime == DateTime::Min) return;
  endTime = (ShopSystem::Instance().*GetStock().nextRestock)();
  const Wording left = MyTimer::TextUntil(endTime);
  t_TimeDesc->SetText(Format(Texts::Get("Obj/Chain/Shop_Time"), ""));
  t_LeftTime->SetText(left);
  for (const CardRef& card : Cards())
    if (card->IsSoldOut()) card->SetRestock(left);
}

void ShopShelf::AutoChangeSize_vertical() {
  // The last area is followed by a space too: with an extra of 20, a space of 10 and areas of 100
  // and 200, the height is 20 + 110 + 210 = 340.
  float height = f_extraSpece;
  for (const Ref<Rect>& area : autoSizeList) {
    // The size is read right after this, and must already reflect the cards just shown or hidden.
    Layout::RebuildNow(area->Object());
    height += area->Size().y + f_space;
  }
  const Ref<Rect> rect = GetRect();
  rect->SetSize({rect->Size().x, height});
}

}  // namespace tansy

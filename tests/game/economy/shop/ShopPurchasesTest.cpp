#include <algorithm>

#include "game/board/player/PlayerData.h"
#include "game/economy/PurchaseTest.h"
#include "game/economy/shop/UI_InternalShop.h"
#include "game/shell/panels/InternalShopData.h"

namespace tansy {
namespace {

using Shelf = ShopSystem::Shelf ShopSystem::*;

/// Something that the shop sells, where its button is, and what a purchase changes. For a pack on a shelf,
/// `shelf` is the list of the shelf's packs, and `place` is the index of the pack in this list. The price of
/// such a pack is not part of `change`, but read from the list.
struct Deal {
  const char* name;
  TopResourceType page;
  const char* button;
  Purse change;
  Shelf shelf = nullptr;
  size_t place = 0;
};
Deal OnShelf(const char* name, const char* button, Shelf shelf, size_t place) {
  return {name, TopResourceType::MainLineItem, button, {.things = 1}, shelf, place};
}
const Deal Deals[] = {
    {"Gems", TopResourceType::Gem, "shopItemArray/3/btn_buy", {.gems = 3}},
    {"Treat", TopResourceType::Gem, "UI_Shop_DailyGiftPackage/btn_Buy", {.gems = 1, .energy = 10}},
    {"NoEnergy", TopResourceType::Energy, "UI_Shop_NoEnergyPackage/btn_Buy", {.energy = 30}},
    {"FirstEnergy", TopResourceType::Energy, "btn_buyEnergy", {.energy = 100}},
    {"EnergyChest", TopResourceType::Energy, "btn_buyEnergyChest", {.gems = -24, .things = 1}},
    {"EnergyVideo", TopResourceType::Energy, "btn_ADEnergy", {.energy = 25}},
    OnShelf("Tool", "shopItem_Base1/btn_buy", &ShopSystem::mainLineTaskPackDataList, 0),
    OnShelf("ChestVideo", "shopItem_Base2/btn_watchAD", &ShopSystem::mainLineTaskPackDataList, 1),
    OnShelf("FreeChest", "shopItem_Base3/btn_buy", &ShopSystem::mainLineTaskPackDataList, 2),
    OnShelf("HotThing", "shopItem_randomList/4/btn_buy", &ShopSystem::hotSellPackDataList, 3),
};

enum class Trouble { TwoTapsAtOnce, TapWhileItCloses, ClosedAtOnce, Restocked, ClockForthAndBack, Killed };
ENUM_NAMES(Trouble, TwoTapsAtOnce, TapWhileItCloses, ClosedAtOnce, Restocked, ClockForthAndBack, Killed)

class ShopPurchasesTest : public PurchaseTest,
                          public ::testing::WithParamInterface<std::tuple<Deal, Trouble>> {
 protected:
  /// Returns how many purchases are left in the shop. Goods without a limit don't count.
  static int Left() {
    const ShopSystem& shop = ShopSystem::Instance();
    int left = static_cast<int>(shop.dailyPackageDataList.size()) + shop.CanBuyNoEnergyPackage() +
               PlayerData::FirstBuyEnergy();
    for (const auto& pack : shop.mainLineTaskPackDataList) left += pack->LeftToday();
    for (const auto& pack : shop.hotSellPackDataList) left += pack->LeftToday();
    return left;
  }
  static bool RunsOut(const Deal& deal) {
    constexpr std::string_view Once[] = {"Treat", "NoEnergy", "FirstEnergy"};
    return deal.shelf || std::ranges::find(Once, deal.name) != std::end(Once);
  }
};

TEST_P(ShopPurchasesTest, EachPurchaseIsGrantedOnce) {
  const auto [deal, trouble] = GetParam();
  const Ref<UI_InternalShop> panel = Show<UI_InternalShop>(std::make_shared<InternalShopData>(deal.page));
  const Purse before = Owned();
  const int left = Left();
  Purse expected = deal.change;
  if (deal.shelf) expected.gems -= (ShopSystem::Instance().*deal.shelf).at(deal.place)->cost;

  const Ref<Button> button = Object(deal.button)->Get<Button>();
  const auto tap = [&] {
    if (button && button->Object().ActiveInScene()) button->Clicked.Raise();
  };
  const auto close = [&] { UISystem::Instance().HideUI(panel); };
  bool isBought = true;
  switch (trouble) {
    case Trouble::TwoTapsAtOnce:
      button->Clicked.Raise();
      button->Clicked.Raise();
      break;
    case Trouble::TapWhileItCloses:
      tap();
      close();
      Run(0.1f);
      Tap(button->Object());
      break;
    case Trouble::ClosedAtOnce:
      tap();
      close();
      break;
    case Trouble::Restocked:
      ShopSystem::Instance().RefreshMainLineTaskItemPack();
      ShopSystem::Instance().RefreshHotSellPack();
      tap();
      // The shelf has new packs now. The player hasn't seen them, so the tap must not buy one. Only a video
      // is still rewarded, because the player has watched it.
      isBought = !deal.shelf || std::string_view(deal.name) == "ChestVideo";
      break;
    case Trouble::ClockForthAndBack:
      tap();
      PlayWithTheClock();
      break;
    case Trouble::Killed:
      tap();
      Run(0.1f);
      Kill();
      break;
  }
  Run(0.5f);
  EXPECT_EQ(Since(before), isBought ? expected : Purse());
  if (trouble != Trouble::Restocked) {
    EXPECT_EQ(Left(), left - RunsOut(deal));
  }
}

INSTANTIATE_TEST_SUITE_P(Shop, ShopPurchasesTest,
                         ::testing::Combine(::testing::ValuesIn(Deals),
                                            ::testing::Values(Trouble::TwoTapsAtOnce,
                                                              Trouble::TapWhileItCloses,
                                                              Trouble::ClosedAtOnce, Trouble::Restocked,
                                                              Trouble::ClockForthAndBack, Trouble::Killed)),
                         [](const auto& info) {
                           return std::string(std::get<0>(info.param).name) +
                                  EnumText(std::get<1>(info.param));
                         });

}  // namespace
}  // namespace tansy

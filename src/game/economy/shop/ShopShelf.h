#pragma once

#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "game/economy/shop/ShopSystem.h"

namespace tansy {

class UI_Shop_NormalItem;

/// The base of the shop's shelves that are restocked every few hours. A shelf shows packs of `ShopSystem`,
/// sells them, and shows the time until the next restock.
class ShopShelf : public Component {
 public:
  Ref<Text> t_title, t_TimeDesc, t_LeftTime;
  /// Space after each area in `autoSizeList`.
  float f_space = 0;
  /// Additional height of the whole shelf.
  float f_extraSpece = 0;
  /// The areas of the shelf. The height of the shelf is the sum of their heights and the spaces.
  std::vector<Ref<Rect>> autoSizeList;
  DateTime endTime;
  bool isinitTimeClock = false;

  virtual void RefreshUIData(const ShopSystem::Shelf& packs);
  /// Called once a second. Restocks the shelf if it is due, and shows the time until the next restock.
  void UpdateLeftTime();

  HAS_MEMBERS(ShopShelf)

 protected:
  using CardRef = Ref<UI_Shop_NormalItem>;
  /// A shelf's tag and title, its packs in `ShopSystem`, and the functions of `ShopSystem` that restock it.
  struct Stock {
    ShopSystem::ShopTag tag;
    const char* title;
    ShopSystem::Shelf ShopSystem::*packs;
    bool (ShopSystem::*isDue)() const;
    DateTime (ShopSystem::*nextRestock)() const;
    void (ShopSystem::*restock)();
  };
  virtual const Stock& GetStock() const = 0;
  virtual std::vector<CardRef> Cards() const = 0;
  /// Returns the card that shows the pack; null if the shelf has no card for it.
  virtual CardRef CardFor(const std::string& saveId) const = 0;

 private:
  static void Buy(const Ref<ShopShelf>& shelf, const Stock& stock, const ShopSystem::ShopPack& pack,
                  Vec3 from);
  void ShowLeftTime();
  void AutoChangeSize_vertical();
};

}  // namespace tansy

#pragma once

#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "game/economy/shop/ShopSystem.h"

namespace tansy {

class UI_Shop_NormalItem;

/// The base of the shelves that are restocked every few hours. A shelf shows its packs from `ShopSystem`,
/// lets the player buy them, and shows the time until the next restock.
class ShopShelf : public Component {
 public:
  Ref<Text> t_title, t_TimeDesc, t_LeftTime;
  /// Space after each of its areas, and additional space for the whole shelf.
  float f_space = 0;
  float f_extraSpece = 0;
  /// The areas whose heights add up to the height of the shelf.
  std::vector<Ref<Rect>> autoSizeList;
  DateTime endTime;
  bool isinitTimeClock = false;

  virtual void RefreshUIData(const ShopSystem::Shelf& packs);
  /// Called once a second. Restocks the shelf when it is time.
  void UpdateLeftTime();

  HAS_MEMBERS(ShopShelf)

 protected:
  using CardRef = Ref<UI_Shop_NormalItem>;
  /// How `ShopSystem` manages this shelf.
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

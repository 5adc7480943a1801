#pragma once

#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "game/economy/shop/ShopSystem.h"

namespace tansy {

class UI_Shop_NormalItem;

/// A shelf in the shop that is restocked every few hours, which it counts down. It shows the packs
/// of the catalogue, lets the player buy them, and has the catalogue restock them when it is time.
class ShopShelf : public Component {
 public:
  Ref<Text> t_title, t_TimeDesc, t_LeftTime;
  /// Between its areas, and at its end.
  float f_space = 0;
  float f_extraSpece = 0;
  /// What makes up its height.
  std::vector<Ref<Rect>> autoSizeList;
  DateTime endTime;
  bool isinitTimeClock = false;

  virtual void RefreshUIData(const ShopSystem::Shelf& packs);
  /// Once a second: restocks when it is time.
  void UpdateLeftTime();

  HAS_MEMBERS(ShopShelf)

 protected:
  using CardRef = Ref<UI_Shop_NormalItem>;
  /// What the catalogue has for this shelf.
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
  /// None for a pack that has no place here.
  virtual CardRef CardFor(const std::string& saveId) const = 0;

 private:
  static void Buy(const Ref<ShopShelf>& shelf, const Stock& stock, const ShopSystem::ShopPack& pack,
                  Vec3 from);
  void ShowLeftTime();
  void AutoChangeSize_vertical();
};

}  // namespace tansy

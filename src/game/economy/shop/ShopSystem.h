#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/Vectors.h"
#include "game/economy/shop/PayPackDefinition.h"
#include "game/economy/shop/ShopPackData.h"
#include "game/economy/shop/ShopPackDefinition.h"
#include "toolkit/json/CustomJSONObject.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// What the shop offers now, how much of it was bought, and when it is restocked. The start of the
/// game fills it; the shop's panel shows it. Packs of gems, those of the day and the one for who has
/// no energy are granted at once, the others are paid for here.
class ShopSystem : public Singleton<ShopSystem> {
 public:
  using PayPack = PayPackDefinition::PackRef;
  using ShopPack = std::shared_ptr<ShopPackData>;
  using Shelf = std::vector<ShopPack>;
  using ShopTag = ShopPackDefinition::ShopTag;
  using Action = std::function<void()>;

  /// The cheapest first.
  std::vector<PayPack> gemsPayPackDefList;
  /// A tool for gems, a chest for a video, and a free one.
  Shelf mainLineTaskPackDataList;
  /// Things for the orders of the player's level.
  Shelf hotSellPackDataList;
  /// One entry for each copy that is left.
  std::vector<PayPack> dailyPackageDataList;
  PayPack noEnergyPackage;
  DateTime lastRefreshDateTime;
  bool hasLoadData = false;
  /// Whether something can be taken for free; the red points of the shop listen.
  Multicast<bool> refreshShopRedPoint;
  static const std::array<std::string, 3> list_MainLineTask_randomItem_Gem;
  /// What packs of gems bring on top while a season of the card collection runs, by their place.
  static const std::array<MergeRewardItem, 6> SeasonExtras;

  void InitSystem();
  void LoadData();
  /// Whether a new day has begun, which brings the packs of gems anew.
  bool TryRefreshAllData();

  /// Takes the price, grants the pack, and counts and saves the purchase. A pack that is sold out is
  /// granted all the same: the cards no longer offer it.
  void BuyShopItem(ShopTag shelf, const ShopPack& pack, Vec3 from, const Action& success,
                   const Action& failure);

  bool IsNeedRefresh_MainLineTaskPack() const;
  void RefreshMainLineTaskItemPack();
  DateTime GetMainLineTaskNextRefreshTime() const;
  bool IsNeedRefresh_HotSellPack() const;
  void RefreshHotSellPack();
  DateTime GetHotSellNextRefreshTime() const;

  /// After a copy was bought.
  void SaveDailyPackage();
  /// Once a day.
  bool CanBuyNoEnergyPackage() const;
  void SaveNoEnergyPackage();

  void CheckShopRedPointActive();
  /// Whether the page with items for the board sells this one.
  bool IsItemInMainLineTaskItemShop(const std::string& prefabName) const;

  /// Nothing happens for a missing record.
  void SetSaveDataFromFirestore(const CustomJSONObject& record);
  void ReloadDataByFirestore();

 private:
  void InitRemoteConfig();
  void LoadRefreshTime();
  void RefreshTime();
  void RefreshPayPack();
  void LoadHotSellPackData();
  void LoadDailyPackageData();
  void ResetDailyPackageData();
};

}  // namespace tansy

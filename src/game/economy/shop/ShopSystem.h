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

/// The data of the shop: what it offers, what the player has bought, and when the shelves are restocked.
/// Loaded at the start of the game and shown by the shop's panel. `BuyShopItem` sells the packs of the
/// shelves that are restocked every few hours. The panel itself grants all other packs.
class ShopSystem : public Singleton<ShopSystem> {
 public:
  using PayPack = PayPackDefinition::PackRef;
  using ShopPack = std::shared_ptr<ShopPackData>;
  using Shelf = std::vector<ShopPack>;
  using ShopTag = ShopPackDefinition::ShopTag;
  using Action = std::function<void()>;

  /// The packs of gems, cheapest first.
  std::vector<PayPack> gemsPayPackDefList;
  /// The shelf with the daily offer: a tool for the board, which costs gems, a chest for a video, and a free
  /// chest.
  Shelf mainLineTaskPackDataList;
  /// The shelf with hot items: items that customers order at the player's level.
  Shelf hotSellPackDataList;
  /// The daily packages that are left. A package with several copies has several entries.
  std::vector<PayPack> dailyPackageDataList;
  PayPack noEnergyPackage;
  DateTime lastRefreshDateTime;
  bool hasLoadData = false;
  /// Raised to show or hide the red dots that tell the player that something in the shop is free. The
  /// argument is whether to show them.
  Multicast<bool> refreshShopRedPoint;
  static const std::array<std::string, 3> list_MainLineTask_randomItem_Gem;
  /// The card packs that are added to the packs of gems during a season of the card collection. The first
  /// entry belongs to the first pack in `gemsPayPackDefList`, and so on. If an entry is empty, nothing is
  /// added.
  static const std::array<MergeRewardItem, 6> SeasonExtras;

  void InitSystem();
  void LoadData();
  /// If a new day has begun since the last refresh, refreshes the packs of gems and returns true. The daily
  /// packages are only renewed when the game starts.
  bool TryRefreshAllData();

  /// Takes the price, saves the purchase, grants the pack, and calls `success`. If the player can't pay, only
  /// calls `failure`. Doesn't check whether the pack is sold out: callers must check this before. The icons
  /// of the rewards fly from the position `from`.
  void BuyShopItem(ShopTag shelf, const ShopPack& pack, Vec3 from, const Action& success,
                   const Action& failure);

  bool IsNeedRefresh_MainLineTaskPack() const;
  void RefreshMainLineTaskItemPack();
  DateTime GetMainLineTaskNextRefreshTime() const;
  bool IsNeedRefresh_HotSellPack() const;
  void RefreshHotSellPack();
  DateTime GetHotSellNextRefreshTime() const;

  /// Saves the remaining daily packages. Called when the player has taken one.
  void SaveDailyPackage();
  /// Returns whether the player can take the package for players without energy. False if they have already
  /// taken it today.
  bool CanBuyNoEnergyPackage() const;
  void SaveNoEnergyPackage();

  void CheckShopRedPointActive();
  /// Returns whether the daily offer contains the item.
  bool IsItemInMainLineTaskItemShop(const std::string& prefabName) const;

  /// Replaces the data of the shop with that of a cloud record. Does nothing if the record is missing.
  void SetSaveDataFromFirestore(const CustomJSONObject& record);
  /// Called after a cloud restore. Restocks the shelf with hot items.
  void ReloadDataByFirestore();

 private:
  void InitRemoteConfig();
  void LoadRefreshTime();
  void RefreshTime();
  void RefreshPayPack();
  void LoadMainLineTaskPackData();
  void LoadHotSellPackData();
  bool IsNeedRefresh_DailyPackage() const;
  void LoadDailyPackageData();
  void ResetDailyPackageData();
};

}  // namespace tansy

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

/// The contents of the shop: what it offers now, what the player has bought, and when the shelves are
/// restocked. The game's start loads it, and the shop's panel shows it. `BuyShopItem` sells the packs of the
/// restocked shelves. The panel grants all other packs itself.
class ShopSystem : public Singleton<ShopSystem> {
 public:
  using PayPack = PayPackDefinition::PackRef;
  using ShopPack = std::shared_ptr<ShopPackData>;
  using Shelf = std::vector<ShopPack>;
  using ShopTag = ShopPackDefinition::ShopTag;
  using Action = std::function<void()>;

  /// The packs of gems, cheapest first.
  std::vector<PayPack> gemsPayPackDefList;
  /// The daily offer: a tool for gems, a chest for a video, and a free chest.
  Shelf mainLineTaskPackDataList;
  /// Items that the orders of the player's level ask for.
  Shelf hotSellPackDataList;
  /// The daily packages, with an entry for each copy that is left.
  std::vector<PayPack> dailyPackageDataList;
  PayPack noEnergyPackage;
  DateTime lastRefreshDateTime;
  bool hasLoadData = false;
  /// Raised with true if the player can take something for free. The red points of the shop listen.
  Multicast<bool> refreshShopRedPoint;
  static const std::array<std::string, 3> list_MainLineTask_randomItem_Gem;
  /// The card packs that are added to the packs of gems during a season of the card collection, by the index
  /// of the pack of gems.
  static const std::array<MergeRewardItem, 6> SeasonExtras;

  void InitSystem();
  void LoadData();
  /// Returns whether a new day has begun since the last call. If so, refreshes the packs of gems and the
  /// daily packages.
  bool TryRefreshAllData();

  /// Takes the price, counts and saves the purchase, and grants the pack. Doesn't check whether the pack is
  /// sold out; the shelves do that.
  void BuyShopItem(ShopTag shelf, const ShopPack& pack, Vec3 from, const Action& success,
                   const Action& failure);

  bool IsNeedRefresh_MainLineTaskPack() const;
  void RefreshMainLineTaskItemPack();
  DateTime GetMainLineTaskNextRefreshTime() const;
  bool IsNeedRefresh_HotSellPack() const;
  void RefreshHotSellPack();
  DateTime GetHotSellNextRefreshTime() const;

  /// Saves the daily packages that are left. Called when the player has taken one.
  void SaveDailyPackage();
  /// Returns false if the player has already taken the package today.
  bool CanBuyNoEnergyPackage() const;
  void SaveNoEnergyPackage();

  void CheckShopRedPointActive();
  /// Returns whether the daily offer contains the item.
  bool IsItemInMainLineTaskItemShop(const std::string& prefabName) const;

  /// Does nothing if the record is missing.
  void SetSaveDataFromFirestore(const CustomJSONObject& record);
  /// Called after a restore from the cloud. Restocks the shelf of hot items.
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

#pragma once

#include <string>

#include "base/EnumNames.h"
#include "base/Utf.h"
#include "sdk/foundation/core/RewardPack.h"

namespace tansy::Osprey::Purchase {

enum class BillingRewardGiveType { NormalGive, CallBackGive, ConsumeGive };
ENUM_NAMES(BillingRewardGiveType, NormalGive, CallBackGive, ConsumeGive)

/// Base class of the packs in the shop. This game only uses `SaveID`, which is the pack's id, and `Cost`. The
/// player doesn't pay the cost: it only determines the order of the packs, and is sent to analytics.
class BillingDataBase {
 public:
  using BillingRewardGiveType = Purchase::BillingRewardGiveType;

  BillingDataBase() = default;
  BillingDataBase(std::string saveID, int payID, float cost, BillingRewardGiveType giveType,
                  RewardPacks::RewardPackContainer rewards)
      : SaveID(std::move(saveID)),
        Cost(cost),
        GiveType(giveType),
        RewardPackContainer(std::move(rewards)),
        payId_(payID) {}
  virtual ~BillingDataBase() = default;

  int PayID() const { return payId_; }
  bool IsValid() const { return !Trim(SaveID).empty(); }

  std::string SaveID;
  float Cost = 0;
  BillingRewardGiveType GiveType = BillingRewardGiveType::NormalGive;
  RewardPacks::RewardPackContainer RewardPackContainer;

 protected:
  int payId_ = 0;
};

/// The texts that the app store shows for a pack, and its price. Unused by this game.
struct BillingPriceInfo {
  int PayId = 0;
  std::string Title;
  std::string Desc;
  std::string Price;
  float UsdCost = 0;

  std::string PayIdText() const { return std::to_string(PayId); }
};

}  // namespace tansy::Osprey::Purchase

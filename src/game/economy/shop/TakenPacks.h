#pragma once

#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Members.h"
#include "base/OrderedMap.h"
#include "game/economy/shop/PayPackDefinition.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// When the player took the shop's packs of gems. A pack comes back after the days that its row gives.
/// Loaded by `ShopSystem` at the start, and restored from the cloud.
class TakenPacks : public Singleton<TakenPacks> {
 public:
  void Load();
  /// When the pack comes back; `DateTime::Min` if the player can take it now.
  DateTime BackAt(const PayPackDefinition& pack) const;
  /// Notes and saves that the player takes the pack now. Returns false if it has not come back yet.
  bool Take(const PayPackDefinition& pack);

  Json GetSaveDataToFirestore() const { return WriteRecord(*this); }
  /// An empty record makes all packs ready.
  void SetSaveDataFromFirestore(const Json& record);

  HAS_MEMBERS(TakenPacks)

 private:
  /// By `SaveID`, in the order in which they were noted. Earlier times are kept: if the clock was wrong for a
  /// while, they count again once it is right.
  OrderedMap<std::string, std::vector<DateTime>> taken_;
};

}  // namespace tansy

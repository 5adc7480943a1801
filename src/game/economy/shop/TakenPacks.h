#pragma once

#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Members.h"
#include "base/OrderedMap.h"
#include "game/economy/shop/PayPackDefinition.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The times at which the player took the shop's packs of gems. Each pack can be taken again after the number
/// of days in its row. Loaded by `ShopSystem` at the start, and restored from the cloud.
class TakenPacks : public Singleton<TakenPacks> {
 public:
  void Load();
  /// Returns when the pack can be taken again; `DateTime::Min` if the player can take it now.
  DateTime BackAt(const PayPackDefinition& pack) const;
  /// Saves that the player takes the pack now. Returns false if they can't take it yet.
  bool Take(const PayPackDefinition& pack);

  Json GetSaveDataToFirestore() const { return WriteRecord(*this); }
  /// If the record is missing, the player can take all packs again.
  void SetSaveDataFromFirestore(const Json& record);

  HAS_MEMBERS(TakenPacks)

 private:
  /// Times by `SaveID`, in the order in which they were saved. Earlier times are kept, because they count
  /// again when a wrong clock is corrected.
  OrderedMap<std::string, std::vector<DateTime>> taken_;
};

}  // namespace tansy

#pragma once

#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Members.h"
#include "base/OrderedMap.h"
#include "game/economy/shop/PayPackDefinition.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// Stores when the player took the packs of gems in the shop. Each pack can be taken again after
/// `PayPackDefinition::Days` days. Loaded by `ShopSystem` at the start of the game, and restored from the
/// cloud.
class TakenPacks : public Singleton<TakenPacks> {
 public:
  void Load();
  /// Returns the time from which the pack can be taken again; `DateTime::Min` if the player can take it now.
  DateTime BackAt(const PayPackDefinition& pack) const;
  /// Saves that the player takes the pack now. Returns false and changes nothing if they can't take it yet.
  bool Take(const PayPackDefinition& pack);

  Json GetSaveDataToFirestore() const { return WriteRecord(*this); }
  /// Replaces the times with those of a cloud record. If the record is missing, the player can take all packs
  /// again.
  void SetSaveDataFromFirestore(const Json& record);

  HAS_MEMBERS(TakenPacks)

 private:
  /// The last times at which the player took each pack, by the pack's `SaveID`. If the clock was wrong at
  /// the latest time, the earlier ones are used.
  OrderedMap<std::string, std::vector<DateTime>> taken_;
};

}  // namespace tansy

#pragma once

#include <cstdint>
#include <vector>

#include "base/DateTime.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The gift packs that wait for their turn to be offered.
class GiftPackageManager : public Singleton<GiftPackageManager> {
 public:
  /// Until then the first pack of the queue is on offer.
  DateTime PushGiftEndTime = DateTime::Min;
  std::vector<int32_t> GiftIndexList;

  /// Nothing is offered yet.
  void ManagerInit() {}
  void TryAddGiftByLevelUp() {}
  /// Whether the pack for new players is on offer now.
  bool IsPushingNovice() const;
};

}  // namespace tansy

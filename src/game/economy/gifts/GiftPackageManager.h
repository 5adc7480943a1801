#pragma once

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The gift packs that wait for their turn to be offered.
class GiftPackageManager : public Singleton<GiftPackageManager> {
 public:
  /// Nothing is offered yet.
  void ManagerInit() {}
};

}  // namespace tansy

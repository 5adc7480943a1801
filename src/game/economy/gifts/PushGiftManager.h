#pragma once

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The gift that is offered when something runs out.
class PushGiftManager : public Singleton<PushGiftManager> {
 public:
  /// Nothing is offered yet.
  void InitPushGift() {}
};

}  // namespace tansy

#pragma once

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The gift that is offered when something runs out.
class PushGiftManager : public Singleton<PushGiftManager> {
 public:
  void InitPushGift();
};

}  // namespace tansy

#pragma once

#include <string>

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The gift that is offered when something runs out.
class PushGiftManager : public Singleton<PushGiftManager> {
 public:
  /// One is offered now.
  bool hasGift = false;

  /// Nothing is offered yet.
  void InitPushGift() {}
  /// Until the offer ends.
  std::string GetPushGiftLeftTime() const { return ""; }
};

}  // namespace tansy

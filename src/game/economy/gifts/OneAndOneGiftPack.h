#pragma once

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The offer that gives one more pack for each that is taken.
class OneAndOneGiftPack : public Singleton<OneAndOneGiftPack> {
 public:
  /// Nothing is offered yet.
  void Init() {}
};

}  // namespace tansy

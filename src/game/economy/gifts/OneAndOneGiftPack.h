#pragma once

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The offer that gives one more pack for each that is taken.
class OneAndOneGiftPack : public Singleton<OneAndOneGiftPack> {
 public:
  void Init();
};

}  // namespace tansy

#pragma once

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The gift of several packs that are taken one after another.
class CombinatieGiftManager : public Singleton<CombinatieGiftManager> {
 public:
  /// Nothing is offered yet.
  void Init() {}
};

}  // namespace tansy

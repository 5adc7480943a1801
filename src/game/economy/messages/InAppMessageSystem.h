#pragma once

#include "sdk/online/messages/InAppMessageSystemBase.h"

namespace tansy {

/// Has the makers' messages shown when the screen is free, but never during the start or a tutorial.
class InAppMessageSystem : public Osprey::InAppMessage::InAppMessageSystemBase<InAppMessageSystem> {
 protected:
  bool TryShowPackUIAuto() override;

 private:
  /// Fetches the pictures of the promoted game; one that fails is tried once more.
  static void FetchPictures(const Osprey::InAppMessage::PackRef& pack);
};

}  // namespace tansy

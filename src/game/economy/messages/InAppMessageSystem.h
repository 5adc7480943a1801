#pragma once

#include "sdk/online/messages/InAppMessageSystemBase.h"

namespace tansy {

/// Shows the makers' messages when the screen is free, but never during the start or a tutorial.
class InAppMessageSystem : public Osprey::InAppMessage::InAppMessageSystemBase<InAppMessageSystem> {
 protected:
  bool TryShowPackUIAuto() override;

 private:
  /// Downloads the pictures of the promoted game. If the background fails, it is tried once more.
  static void FetchPictures(const Osprey::InAppMessage::PackRef& pack);
};

}  // namespace tansy

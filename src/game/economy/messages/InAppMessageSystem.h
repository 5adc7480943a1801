#pragma once

#include "sdk/online/messages/InAppMessageSystemBase.h"

namespace tansy {

/// Shows messages from the developers when the screen is free, but never during the start of the game or a
/// tutorial.
class InAppMessageSystem : public Osprey::InAppMessage::InAppMessageSystemBase<InAppMessageSystem> {
 protected:
  bool TryShowPackUIAuto() override;

 private:
  /// Downloads the icon and the background of the game that the message recommends. If the download of the
  /// background fails, it is repeated once, a minute later.
  static void FetchPictures(const Osprey::InAppMessage::PackRef& pack);
};

}  // namespace tansy

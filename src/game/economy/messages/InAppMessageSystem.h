#pragma once

#include "sdk/online/messages/InAppMessageSystemBase.h"

namespace tansy {

/// Shows messages from the developers when no panel is open or waiting to open. Shows none while the game
/// starts or a tutorial runs.
class InAppMessageSystem : public Osprey::InAppMessage::InAppMessageSystemBase<InAppMessageSystem> {
 protected:
  bool TryShowPackUIAuto() override;

 private:
  /// Downloads the icon and the background of the game that the message recommends. If the download of the
  /// background fails, it is repeated once, a minute later.
  static void FetchPictures(const Osprey::InAppMessage::PackRef& pack);
};

}  // namespace tansy

#pragma once

#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Keeps the progress on this device and the player's cloud document in step. Without an
/// account there is no document, and what lies on the device stays as it is.
class CloudSystem : public SceneSingleton<CloudSystem> {
 public:
  /// Restores the cloud document over the progress without asking.
  void ForceDownloadCloudData();
  /// Decides which of the two is kept. The start waits until it has.
  void JustifyFirestorePlayerData(bool autoSignCheck);
  void TryUploadToFirestoreData();
};

}  // namespace tansy

#include "game/profile/cloud/CloudSystem.h"

#include "game/shell/manager/GameLoader.h"
#include "sdk/online/accounts/FirebaseSystem.h"

namespace tansy {

COMPONENT(CloudSystem)

void CloudSystem::ForceDownloadCloudData() {
  FirebaseSystem::Instance().SetDownloadCloudDataFinish(true);
  JustifyFirestorePlayerData(false);
}

void CloudSystem::JustifyFirestorePlayerData(bool /*autoSignCheck*/) {
  // No progress lies in the cloud yet, so there is nothing to compare with.
  FirebaseSystem::Instance().SetCheckCloudDataFinish(true);
  if (const Ref<GameLoader> loader = *GameLoader::Instance) loader->IsCheckingAccount = false;
}

void CloudSystem::TryUploadToFirestoreData() {}

}  // namespace tansy

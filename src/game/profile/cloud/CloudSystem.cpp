#include "game/profile/cloud/CloudSystem.h"

#include "game/app/start/GameLoader.h"
#include "sdk/online/accounts/FirebaseSystem.h"

namespace tansy {

COMPONENT(CloudSystem)

void CloudSystem::ForceDownloadCloudData() {}

void CloudSystem::JustifyFirestorePlayerData(bool /*autoSignCheck*/) {
  // Without an account there is nothing to compare with, and the start need not wait.
  const Ref<GameLoader> loader = *GameLoader::Instance;
  if (loader && !FirebaseSystem::Instance().IsFirebaseLinked()) loader->IsCheckingAccount = false;
}

void CloudSystem::TryUploadToFirestoreData() {}

}  // namespace tansy

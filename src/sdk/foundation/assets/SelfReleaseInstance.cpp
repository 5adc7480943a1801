/*
 * Remembers how one instance's template must be released, by key or by the instance's object, and
 * does so when asked or on disposal.
 */
#include "sdk/foundation/assets/SelfReleaseInstance.h"

#include "engine/assets/Assets.h"
#include "sdk/foundation/assets/AssetLoaderService.h"

namespace tansy::Osprey::Addressable {

COMPONENT(SelfReleaseInstance)

void SelfReleaseInstance::SetReleaseInstance() {
  key.clear();
  releaseType = SelfReleaseType::ReleaseInstance;
}

void SelfReleaseInstance::SetReleaseKey(std::string newKey) {
  key = std::move(newKey);
  releaseType = SelfReleaseType::ReleaseKey;
}

bool SelfReleaseInstance::Release() {
  // The type is reset before the release, so a second call, such as the one from `OnDispose`,
  // finds `None` and returns false.
  const SelfReleaseType type = std::exchange(releaseType, SelfReleaseType::None);
  if (type == SelfReleaseType::ReleaseKey) AssetLoaderService::Release(std::exchange(key, ""));
  if (type == SelfReleaseType::ReleaseInstance) Assets::ReleaseInstance(&Object());
  return type != SelfReleaseType::None;
}

}  // namespace tansy::Osprey::Addressable

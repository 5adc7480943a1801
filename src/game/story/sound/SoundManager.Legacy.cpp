// The parts of SoundManager that only an earlier game needed.

#include "game/story/sound/SoundManager.h"

#include "engine/core/Clock.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

std::shared_ptr<const AudioClip> SoundManager::GetCatchedAudioClip(const std::string& name) const {
  // `common` is searched first, so its clip wins if both holders have one of that name. Either
  // holder may be null.
  for (const Ref<AudioClipsHolder>& holder : {common, sceneBased})
    if (const auto clip = holder ? holder->TryGetAudioClip(name) : nullptr) return clip;
  return nullptr;
}

Ref<AudioClipsHolder> SoundManager::LoadAudioHolder(const std::string& name) {
  const Ref<SceneObject> made = AssetSystem::Instance().Instantiate("SoundsBrae/" + name, GetNode());
  return made ? made->Get<AudioClipsHolder>() : Ref<AudioClipsHolder>();
}

// A refused start doesn't change the stored time, so the interval counts from the last accepted
// one: after a start at 5.00, 5.06 is refused and 5.12 accepted.
bool SoundManager::SetStartTime(int id) {
  constexpr double MIN_INTERVAL = 0.1;
  const double now = Clock::Time();
  double& last = _startTimes[id];
  if (now - last <= MIN_INTERVAL) return false;
  last = now;
  return true;
}

}  // namespace tansy

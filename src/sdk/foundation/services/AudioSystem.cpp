/*
 * Plays single sounds on pooled audio sources. `PlayOnce` takes a source from the pool or creates
 * one, and starts `Routine_Return`, which waits for the clip's length and then puts the source
 * back. That routine runs on `SystemHostEvent`, so it doesn't depend on the caller.
 */
#include "sdk/foundation/services/AudioSystem.h"

#include "base/RunState.h"
#include "engine/core/Scene.h"
#include "sdk/foundation/assets/SystemHostEvent.h"

namespace tansy::Osprey::Audio {

namespace {

constexpr size_t MostIdle = 11;
constexpr float SecondsWithoutClip = 1;

struct Sources {
  std::vector<Ref<AudioSource>> idle;
  Ref<SceneObject> root;
};
RunState<Sources> Pool;

}  // namespace

void AudioSystem::PlayOnce(const std::shared_ptr<const AudioClip>& clip, float volume, Vec3 position) {
  if (volume == 0 || !clip) return;
  const Ref<AudioSource> source = TakeSource();
  source->GetNode().SetPosition(position);
  source->SetLoop(false);
  source->SetClip(clip);
  source->SetVolume(volume);
  source->Play();
  SystemHostEvent::Instance()->Start(Routine_Return(source));
}

Ref<AudioSource> AudioSystem::TakeSource() {
  while (!Pool->idle.empty()) {
    const Ref<AudioSource> source = Pool->idle.back();
    Pool->idle.pop_back();
    // An idle source may have been destroyed in the meantime. It is dropped, and the next one is
    // tried.
    if (!source) continue;
    source->Object().SetActive(true);
    return source;
  }
  if (!Pool->root) {
    Pool->root = Scene::Create("AudioSourcePool");
    Pool->root->Persist();
  }
  return Scene::Create("AudioSource", Pool->root->GetNode())->Add<AudioSource>();
}

Routine AudioSystem::Routine_Return(Ref<AudioSource> source) {
  // Waits in real time, because sounds don't slow down with the game's time scale.
  const float length = source->Clip() ? source->Clip()->Length() : SecondsWithoutClip;
  co_await RealSeconds(length);
  // The source may have been destroyed during the wait.
  if (!source) co_return;
  source->SetClip(nullptr);
  source->Object().SetActive(false);
  // If 11 sources are already idle, this one is destroyed, so a burst of sounds doesn't enlarge
  // the pool for good.
  if (Pool->idle.size() < MostIdle)
    Pool->idle.push_back(source);
  else
    source->Object().Destroy();
}

}  // namespace tansy::Osprey::Audio

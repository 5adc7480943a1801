/*
 * Finds a clip by name in the shared catalogue and hands it to `AudioSystem` at volume 1; without
 * a catalogue or a matching entry, nothing plays.
 */
#include "sdk/foundation/services/AudioService.h"

#include "sdk/foundation/services/AudioSystem.h"

namespace tansy::Osprey::Audio {

void AudioService::PlaySound(const std::string& soundName) {
  if (!AudioModel::IsSoundActive) return;
  const std::shared_ptr<const AudioSoundConfigAsset> sounds = *AudioModel::audioSoundConfigCollection;
  SoundClip clip;
  if (sounds && sounds->SoundConfiguration().TryGetValue(soundName, clip)) AudioSystem::PlayOnce(clip, 1);
}

}  // namespace tansy::Osprey::Audio

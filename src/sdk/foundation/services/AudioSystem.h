#pragma once

#include <memory>

#include "base/Vectors.h"
#include "engine/audio/AudioSource.h"

namespace tansy::Osprey::Audio {

/// Plays single sounds. Each sound has an audio source of its own, which is reused after the sound has ended.
class AudioSystem {
 public:
  /// Plays a clip once. Does nothing if there is no clip or the volume is 0.
  static void PlayOnce(const std::shared_ptr<const AudioClip>& clip, float volume, Vec3 position = {0, 0, 0});

 private:
  static Ref<AudioSource> TakeSource();
  static Routine Routine_Return(Ref<AudioSource> source);
};

}  // namespace tansy::Osprey::Audio

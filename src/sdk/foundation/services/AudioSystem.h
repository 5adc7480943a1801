#pragma once

#include <memory>

#include "base/Vectors.h"
#include "engine/audio/AudioSource.h"

namespace tansy::Osprey::Audio {

/// Plays single sounds. Each uses an audio source of its own, which is reused afterwards.
class AudioSystem {
 public:
  /// Does nothing without a clip or at volume 0.
  static void PlayOnce(const std::shared_ptr<const AudioClip>& clip, float volume, Vec3 position = {0, 0, 0});

 private:
  static Ref<AudioSource> TakeSource();
  static Routine Routine_Return(Ref<AudioSource> source);
};

}  // namespace tansy::Osprey::Audio

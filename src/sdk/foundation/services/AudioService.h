#pragma once

#include <memory>
#include <string>

#include "base/RunState.h"
#include "sdk/foundation/services/AudioSoundConfigAsset.h"

namespace tansy::Osprey::Audio {

class AudioModel {
 public:
  /// Off: the game plays the sounds of its buttons itself.
  static constexpr bool IsSoundActive = false;
  static inline RunState<std::shared_ptr<const AudioSoundConfigAsset>> audioSoundConfigCollection;
};

/// Plays sounds of the catalogue by name, for buttons, while AudioModel allows it.
class AudioService {
 public:
  static void PlaySound(const std::string& soundName);
};

}  // namespace tansy::Osprey::Audio

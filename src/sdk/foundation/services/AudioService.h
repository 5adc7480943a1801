#pragma once

#include <memory>
#include <string>

#include "base/RunState.h"
#include "sdk/foundation/services/AudioSoundConfigAsset.h"

namespace tansy::Osprey::Audio {

/// The settings of `AudioService`. Unused by this game.
class AudioModel {
 public:
  /// Always false, because the game's buttons play their sounds without `AudioService`.
  static constexpr bool IsSoundActive = false;
  static inline RunState<std::shared_ptr<const AudioSoundConfigAsset>> audioSoundConfigCollection;
};

/// Plays the sounds of buttons by their names in `AudioSoundConfigAsset`. Does nothing while
/// `AudioModel::IsSoundActive` is false. Unused by this game.
class AudioService {
 public:
  static void PlaySound(const std::string& soundName);
};

}  // namespace tansy::Osprey::Audio

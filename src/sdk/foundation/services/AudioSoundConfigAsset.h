#pragma once

#include <memory>
#include <string>

#include "engine/assets/AssetFields.h"
#include "engine/audio/AudioClip.h"
#include "sdk/foundation/services/SerializableDictionary.h"

namespace tansy::Osprey::Audio {

using SoundClip = std::shared_ptr<const AudioClip>;

/// Audio clips by name. Blanks are removed from the names. Unused by this game.
class AudioSoundSerializableDictionary : public BaseSerializableDictionary<std::string, SoundClip> {
 public:
  static std::string Normalised(const std::string& name);

  void Add(const std::string& name, SoundClip clip) {
    BaseSerializableDictionary::Add(Normalised(name), std::move(clip));
  }
  void Add(const std::pair<std::string, SoundClip>& pair) { Add(pair.first, pair.second); }

  /// If there is an entry without a name, names it after its clip, or removes it if it has no clip.
  void OnBeforeSerialize() override;
  void OnAfterDeserialize() override;
};

/// The catalogue of sounds for `AudioService` and `AudioController`. Unused by this game.
class AudioSoundConfigAsset {
 public:
  const AudioSoundSerializableDictionary& SoundConfiguration() const { return soundConfiguration; }

  // Functions for editing the catalogue by hand.
  void AddEmptySound();
  /// Removes entries that have no name or no clip.
  void RemoveEmptySound();
  void KeyTrim();

  MEMBERS(AudioSoundConfigAsset, soundConfiguration)

 private:
  AudioSoundSerializableDictionary soundConfiguration;
};

}  // namespace tansy::Osprey::Audio

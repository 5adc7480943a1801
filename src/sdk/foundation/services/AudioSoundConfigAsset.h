#pragma once

#include <memory>
#include <string>

#include "engine/assets/AssetFields.h"
#include "engine/audio/AudioClip.h"
#include "sdk/foundation/services/SerializableDictionary.h"

namespace tansy::Osprey::Audio {

using SoundClip = std::shared_ptr<const AudioClip>;

/// Clips by name. Names are kept without blanks, however they are written.
class AudioSoundSerializableDictionary : public BaseSerializableDictionary<std::string, SoundClip> {
 public:
  static std::string Normalised(const std::string& name);

  void Add(const std::string& name, SoundClip clip) {
    BaseSerializableDictionary::Add(Normalised(name), std::move(clip));
  }
  void Add(const std::pair<std::string, SoundClip>& pair) { Add(pair.first, pair.second); }

  /// An entry without a name takes its clip's.
  void OnBeforeSerialize() override;
  void OnAfterDeserialize() override;
};

/// The catalogue of sounds for `AudioService`. None ships with this game.
class AudioSoundConfigAsset {
 public:
  const AudioSoundSerializableDictionary& SoundConfiguration() const { return soundConfiguration; }

  // For whoever edits the catalogue by hand.
  void AddEmptySound();
  /// Takes out what has no name or no clip.
  void RemoveEmptySound();
  void KeyTrim();

  MEMBERS(AudioSoundConfigAsset, soundConfiguration)

 private:
  AudioSoundSerializableDictionary soundConfiguration;
};

}  // namespace tansy::Osprey::Audio

/*
 * Keeps the names in the sound catalogue free of blanks, both when it is saved and when it is
 * loaded, and offers helpers for tidying it by hand.
 */
#include "sdk/foundation/services/AudioSoundConfigAsset.h"

#include "base/Utf.h"

namespace tansy::Osprey::Audio {

namespace {

constexpr const char* EmptySound = "NULL";

}  // namespace

// For example, " Button Click " becomes "ButtonClick".
std::string AudioSoundSerializableDictionary::Normalised(const std::string& name) {
  return ReplaceAll(Trim(name), " ", "");
}

void AudioSoundSerializableDictionary::OnBeforeSerialize() {
  if (const SoundClip* const nameless = dictionary_.Find("")) {
    // Copies the clip first, because `nameless` points into the map that is changed here.
    if (const SoundClip clip = *nameless) dictionary_.Set(Normalised(clip->Name()), clip);
    dictionary_.Remove("");
  }
  BaseSerializableDictionary::OnBeforeSerialize();
  for (std::string& name : keys) name = Normalised(name);
}

void AudioSoundSerializableDictionary::OnAfterDeserialize() {
  // The names must be cleaned before the base class builds the map from them, or lookups by clean
  // names would miss.
  for (std::string& name : keys) name = Normalised(name);
  BaseSerializableDictionary::OnAfterDeserialize();
}

void AudioSoundConfigAsset::AddEmptySound() {
  if (!soundConfiguration.ContainsKey(EmptySound)) soundConfiguration.Add(EmptySound, nullptr);
}

void AudioSoundConfigAsset::RemoveEmptySound() {
  // Loops over a copy, because `Remove` changes the original.
  const auto all = soundConfiguration.Dictionary();
  for (const auto& [name, clip] : all)
    if (name.empty() || name == EmptySound || !clip) soundConfiguration.Remove(name);
}

void AudioSoundConfigAsset::KeyTrim() {
  // `SetKeys` rebuilds the map of sounds from two saved lists, which may be out of date. Update these lists
  // first.
  soundConfiguration.OnBeforeSerialize();
  std::vector<std::string> names;
  for (const auto& [name, clip] : soundConfiguration)
    names.push_back(AudioSoundSerializableDictionary::Normalised(name));
  soundConfiguration.SetKeys(names);
}

}  // namespace tansy::Osprey::Audio

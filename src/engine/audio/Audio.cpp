#include "engine/audio/Audio.h"

#include <cmath>
#include <optional>
#include <vector>

#include "base/RunState.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Speaker.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"

namespace tansy {

namespace {

struct Voice {
  Ref<const AudioSource> source;
  std::shared_ptr<const AudioClip> clip;
  bool isOneShot;
  bool loops;
  /// The volume of this sound as a fraction of the volume of its source.
  float share;
  /// The product of `share` and the source's volume, as it was last sent to the device.
  float heard;
  Speaker::Sound sound;
  int64_t startFrame;
  double elapsed = 0;
  bool paused = false;
};

struct AudioState {
  std::vector<Voice> voices;
  std::optional<Speaker> speaker;

  template <class Test>
  void StopIf(const Test& test) {
    std::erase_if(voices, [this, &test](const Voice& voice) {
      const bool ends = test(voice);
      if (ends && speaker) speaker->Stop(voice.sound);
      return ends;
    });
  }
};

RunState<AudioState> State;

}  // namespace

void Audio::Advance(float seconds) {
  if (!State.Exists() || State->voices.empty()) return;
  std::erase_if(State->voices, [seconds](Voice& voice) {
    // Don't count the frame in which the clip was started. Waits in routines don't count their first frame
    // either, so a routine that waits for the length of a clip continues when the clip ends.
    if (!voice.paused && voice.startFrame != Clock::Frame()) voice.elapsed += seconds;
    if (const float volume = voice.source->Volume() * voice.share; volume != voice.heard) {
      voice.heard = volume;
      if (State->speaker) State->speaker->SetVolume(voice.sound, volume);
    }
    // A sound that has reached its length is only forgotten, not stopped: the device may still have to play
    // its last moments.
    return !voice.loops && voice.elapsed >= voice.clip->Length();
  });
}

void Audio::Start(AudioSource& source, std::shared_ptr<const AudioClip> clip, Kind kind, float volume) {
  if (Engine::Options().window && !State->speaker) State->speaker.emplace();
  const bool loops = kind == Kind::Clip && source.Loops();
  const float heard = source.Volume() * volume;
  const Speaker::Sound sound = State->speaker ? State->speaker->Start(clip, heard, loops) : 0;
  if (Engine::IsPaused() && State->speaker) State->speaker->SetPaused(sound, true);
  State->voices.push_back(
      {source, std::move(clip), kind == Kind::OneShot, loops, volume, heard, sound, Clock::Frame()});
}

void Audio::Stop(const AudioSource& source) {
  State->StopIf([&source](const Voice& voice) { return voice.source == &source; });
}

void Audio::StopClip(const AudioSource& source) {
  State->StopIf([&source](const Voice& voice) { return voice.source == &source && !voice.isOneShot; });
}

void Audio::SetPaused(const AudioSource& source, bool paused) {
  for (Voice& voice : State->voices) {
    if (voice.source != &source || voice.paused == paused) continue;
    voice.paused = paused;
    if (State->speaker && !Engine::IsPaused()) State->speaker->SetPaused(voice.sound, paused);
  }
}

bool Audio::IsPlaying(const AudioSource& source) {
  for (const Voice& voice : State->voices)
    if (voice.source == &source && !voice.isOneShot) return !voice.paused;
  return false;
}

void Audio::ChangeDevice() {
  if (!State->speaker) return;
  State->speaker.emplace();
  for (Voice& voice : State->voices) {
    voice.sound = voice.loops ? State->speaker->Start(voice.clip, voice.heard, true) : 0;
    if (voice.paused || Engine::IsPaused()) State->speaker->SetPaused(voice.sound, true);
  }
}

void Audio::Suspend(bool suspended) {
  if (!State->speaker) return;
  for (const Voice& voice : State->voices) State->speaker->SetPaused(voice.sound, suspended || voice.paused);
}

}  // namespace tansy

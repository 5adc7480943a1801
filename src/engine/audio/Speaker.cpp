#include "engine/audio/Speaker.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <future>
#include <string>
#include <vector>

#include "base/Log.h"
#include "engine/audio/AudioClip.h"

namespace tansy {

namespace {

constexpr int Channels = 32;
/// A sound that ends at once would click.
constexpr int FadeMilliseconds = 15;
/// In seconds. A whole piece of music would hold the game up for a tenth of a second.
constexpr float LongestDecodedAtOnce = 3;

int MixerVolume(float volume) {
  return static_cast<int>(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME));
}

}  // namespace

struct Speaker::Mixer {
  struct Decoded {
    Mix_Chunk* chunk;
    std::string problem;
  };
  /// A clip as the wave that the device plays, for as long as anyone holds the clip.
  struct Wave {
    std::weak_ptr<const AudioClip> clip;
    Mix_Chunk* chunk = nullptr;
    /// Valid until a long clip is decoded.
    std::future<Decoded> decoding;
  };
  /// A sound whose wave is still decoded.
  struct Waiting {
    Sound sound;
    std::shared_ptr<const AudioClip> clip;
    float volume;
    bool loop;
    bool paused = false;
  };

  ~Mixer() {
    Mix_HaltChannel(-1);
    for (Wave& wave : waves) Free(wave);
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  static Decoded Decode(const AudioClip& clip) {
    const std::string& bytes = clip.Bytes();
    Mix_Chunk* const chunk =
        Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1);
    return {chunk, chunk ? "" : Mix_GetError()};
  }
  static void Take(Wave& wave, const Decoded& decoded) {
    wave.chunk = decoded.chunk;
    if (const auto clip = wave.clip.lock(); clip && !wave.chunk)
      Log::Warning("[Audio] " + clip->Name() + " cannot be played: " + decoded.problem);
  }
  static void Free(Wave& wave) {
    Mix_FreeChunk(wave.decoding.valid() ? wave.decoding.get().chunk : wave.chunk);
  }

  Wave& WaveOf(const std::shared_ptr<const AudioClip>& clip) {
    std::erase_if(waves, [](Wave& wave) {
      const bool isUnused = wave.clip.expired();
      if (isUnused) Free(wave);
      return isUnused;
    });
    for (Wave& wave : waves)
      if (wave.clip.lock() == clip) return wave;
    Wave& wave = waves.emplace_back();
    wave.clip = clip;
    if (clip->Length() <= LongestDecodedAtOnce)
      Take(wave, Decode(*clip));
    else
      // Moved out of the call, since its future keeps the call itself.
      wave.decoding = std::async(std::launch::async, [clip]() mutable {
        const std::shared_ptr<const AudioClip> held = std::move(clip);
        return Decode(*held);
      });
    return wave;
  }

  /// False without a wave, or without a free channel.
  bool Play(Sound sound, Mix_Chunk* wave, float volume, bool loop) {
    for (int channel = 0; wave && channel < Channels; ++channel) {
      if (Mix_Playing(channel)) continue;
      Mix_Volume(channel, MixerVolume(volume));
      if (Mix_PlayChannel(channel, wave, loop ? -1 : 0) < 0) return false;
      sounds[static_cast<size_t>(channel)] = sound;
      return true;
    }
    return false;
  }

  /// The channel, or -1 when another sound has it by now.
  int ChannelOf(Sound sound) const {
    const auto place = std::find(sounds.begin(), sounds.end(), sound);
    return sound && place != sounds.end() ? static_cast<int>(place - sounds.begin()) : -1;
  }
  Waiting* FindWaiting(Sound sound) {
    const auto place = std::find_if(waiting.begin(), waiting.end(),
                                    [sound](const Waiting& one) { return one.sound == sound; });
    return place == waiting.end() ? nullptr : &*place;
  }

  std::vector<Wave> waves;
  std::vector<Waiting> waiting;
  /// What each channel plays, or played last.
  std::array<Sound, Channels> sounds{};
  Sound last = 0;
};

Speaker::Speaker() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
    // Before the device opens: from then on clips may be decoded on several threads.
    Mix_Init(MIX_INIT_OGG);
    if (Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0) {
      Mix_AllocateChannels(Channels);
      mixer_ = std::make_unique<Mixer>();
      return;
    }
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  Log::Warning(std::string("[Audio] no sound device: ") + SDL_GetError());
}

Speaker::~Speaker() = default;

void Speaker::Advance() {
  if (!mixer_ || mixer_->waiting.empty()) return;
  for (Mixer::Wave& wave : mixer_->waves)
    if (wave.decoding.valid() && wave.decoding.wait_for(std::chrono::seconds(0)) == std::future_status::ready)
      Mixer::Take(wave, wave.decoding.get());
  std::erase_if(mixer_->waiting, [this](const Mixer::Waiting& one) {
    const Mixer::Wave& wave = mixer_->WaveOf(one.clip);
    if (wave.decoding.valid()) return false;
    if (mixer_->Play(one.sound, wave.chunk, one.volume, one.loop) && one.paused) SetPaused(one.sound, true);
    return true;
  });
}

Speaker::Sound Speaker::Start(const std::shared_ptr<const AudioClip>& clip, float volume, bool loop) {
  if (!mixer_) return 0;
  const Sound sound = ++mixer_->last;
  const Mixer::Wave& wave = mixer_->WaveOf(clip);
  if (wave.decoding.valid())
    mixer_->waiting.push_back({sound, clip, volume, loop});
  else if (!mixer_->Play(sound, wave.chunk, volume, loop))
    return 0;
  return sound;
}

void Speaker::SetVolume(Sound sound, float volume) {
  if (!mixer_) return;
  if (Mixer::Waiting* const waiting = mixer_->FindWaiting(sound)) waiting->volume = volume;
  if (const int channel = mixer_->ChannelOf(sound); channel >= 0) Mix_Volume(channel, MixerVolume(volume));
}

void Speaker::SetPaused(Sound sound, bool paused) {
  if (!mixer_) return;
  if (Mixer::Waiting* const waiting = mixer_->FindWaiting(sound)) waiting->paused = paused;
  if (const int channel = mixer_->ChannelOf(sound); channel >= 0)
    paused ? Mix_Pause(channel) : Mix_Resume(channel);
}

void Speaker::Stop(Sound sound) {
  if (!mixer_) return;
  std::erase_if(mixer_->waiting, [sound](const Mixer::Waiting& one) { return one.sound == sound; });
  const int channel = mixer_->ChannelOf(sound);
  if (channel < 0) return;
  if (Mix_Paused(channel))
    Mix_HaltChannel(channel);
  else
    Mix_FadeOutChannel(channel, FadeMilliseconds);
}

}  // namespace tansy

#include "engine/audio/Speaker.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <array>
#include <cmath>
#include <string>
#include <vector>

#include "base/Log.h"
#include "engine/audio/AudioClip.h"

namespace tansy {

namespace {

constexpr int Channels = 32;
/// A sound that ends at once would click.
constexpr int FadeMilliseconds = 15;

int MixerVolume(float volume) {
  return static_cast<int>(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME));
}

}  // namespace

struct Speaker::Mixer {
  /// A clip as the wave that the device plays, for as long as anyone holds the clip.
  struct Wave {
    std::weak_ptr<const AudioClip> clip;
    Mix_Chunk* chunk;
  };

  ~Mixer() {
    Mix_HaltChannel(-1);
    for (const Wave& wave : waves) Mix_FreeChunk(wave.chunk);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  Mix_Chunk* WaveOf(const std::shared_ptr<const AudioClip>& clip) {
    std::erase_if(waves, [](const Wave& wave) {
      const bool isUnused = wave.clip.expired();
      if (isUnused) Mix_FreeChunk(wave.chunk);
      return isUnused;
    });
    for (const Wave& wave : waves)
      if (wave.clip.lock() == clip) return wave.chunk;
    const std::string& bytes = clip->Bytes();
    Mix_Chunk* const chunk =
        Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1);
    if (!chunk) Log::Warning("[Audio] " + clip->Name() + " cannot be played: " + Mix_GetError());
    waves.push_back({clip, chunk});
    return chunk;
  }

  /// The channel, or -1 when another sound has it by now.
  int ChannelOf(Sound sound) const {
    const auto place = std::find(sounds.begin(), sounds.end(), sound);
    return sound && place != sounds.end() ? static_cast<int>(place - sounds.begin()) : -1;
  }

  std::vector<Wave> waves;
  /// What each channel plays, or played last.
  std::array<Sound, Channels> sounds{};
  Sound last = 0;
};

Speaker::Speaker() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
    if (Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0) {
      Mix_AllocateChannels(Channels);
      mixer_ = std::make_unique<Mixer>();
      return;
    }
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  Log::Warning(std::string("[Audio] no sound device: ") + SDL_GetError());
}

Speaker::~Speaker() = default;

Speaker::Sound Speaker::Start(const std::shared_ptr<const AudioClip>& clip, float volume, bool loop) {
  if (!mixer_) return 0;
  Mix_Chunk* const wave = mixer_->WaveOf(clip);
  if (!wave) return 0;
  for (int channel = 0; channel < Channels; ++channel) {
    if (Mix_Playing(channel)) continue;
    Mix_Volume(channel, MixerVolume(volume));
    if (Mix_PlayChannel(channel, wave, loop ? -1 : 0) < 0) return 0;
    return mixer_->sounds[static_cast<size_t>(channel)] = ++mixer_->last;
  }
  return 0;
}

void Speaker::SetVolume(Sound sound, float volume) {
  const int channel = mixer_ ? mixer_->ChannelOf(sound) : -1;
  if (channel >= 0) Mix_Volume(channel, MixerVolume(volume));
}

void Speaker::SetPaused(Sound sound, bool paused) {
  const int channel = mixer_ ? mixer_->ChannelOf(sound) : -1;
  if (channel >= 0) paused ? Mix_Pause(channel) : Mix_Resume(channel);
}

void Speaker::Stop(Sound sound) {
  const int channel = mixer_ ? mixer_->ChannelOf(sound) : -1;
  if (channel < 0) return;
  if (Mix_Paused(channel))
    Mix_HaltChannel(channel);
  else
    Mix_FadeOutChannel(channel, FadeMilliseconds);
}

}  // namespace tansy

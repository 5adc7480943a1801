#include "engine/audio/Speaker.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <mutex>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "base/Log.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/Stream.h"

namespace tansy {

namespace {

constexpr int Channels = 32;
/// Time in which a stopped sound fades out. An abrupt end would click.
constexpr int FadeMilliseconds = 15;
/// Sounds up to this many seconds are decoded as a whole. Longer Vorbis sounds are streamed, since a whole
/// piece of music would take 50 MB of memory.
constexpr float LongestWave = 3;
/// If the same sound begins again within this time, it is played softly. The ear hears both as one, and
/// together they would be too loud for the device, for instance when several rewards appear at once.
constexpr Uint64 AtOnceMilliseconds = 60;
constexpr float SoftShare = 0.1f;

int MixerVolume(float volume) {
  return static_cast<int>(std::lround(std::clamp(volume, 0.0f, 1.0f) * MIX_MAX_VOLUME));
}

}  // namespace

struct Speaker::Mixer {
  struct Wave {
    std::weak_ptr<const AudioClip> clip;
    Mix_Chunk* chunk;
    /// Until this time of SDL's clock, further starts are soft.
    Uint64 softUntil = 0;
  };

  Mixer() { Mix_HookMusic(AddStreams, this); }
  ~Mixer() {
    Mix_HookMusic(nullptr, nullptr);
    Mix_HaltChannel(-1);
    for (const Wave& wave : waves) Mix_FreeChunk(wave.chunk);
    Mix_CloseAudio();
    Mix_Quit();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  /// Adds all streams to the mix. Called by the sound device on a thread of its own. Reading files here
  /// hardly ever blocks, because the operating system reads ahead.
  static void AddStreams(void* mixer, Uint8* bytes, int count) {
    auto& [lock, streams] = static_cast<Mixer*>(mixer)->running;
    const std::span mix(reinterpret_cast<int16_t*>(bytes), static_cast<size_t>(count) / sizeof(int16_t));
    const std::lock_guard guard(lock);
    std::erase_if(streams, [mix](auto& stream) { return !stream.second.AddTo(mix); });
  }
  /// Calls `change` with the stream that plays this sound. Does nothing if the sound is not streamed or has
  /// ended.
  template <class Change>
  void ChangeStream(Sound sound, const Change& change) {
    const std::lock_guard guard(running.lock);
    for (auto& [name, stream] : running.streams)
      if (name == sound) change(stream);
  }

  Wave& WaveOf(const std::shared_ptr<const AudioClip>& clip) {
    std::erase_if(waves, [](const Wave& wave) {
      const bool isUnused = wave.clip.expired();
      if (isUnused) Mix_FreeChunk(wave.chunk);
      return isUnused;
    });
    for (Wave& wave : waves)
      if (wave.clip.lock() == clip) return wave;
    const std::string bytes(std::istreambuf_iterator<char>(*clip->Open()), {});
    Mix_Chunk* const chunk =
        Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1);
    if (!chunk) Log::Warning("[Audio] " + clip->Name() + " cannot be played: " + Mix_GetError());
    return waves.emplace_back(Wave{clip, chunk});
  }

  /// Returns the mixer channel of the sound; -1 if it has none, or if another sound has taken it since.
  int ChannelOf(Sound sound) const {
    const auto place = std::find(sounds.begin(), sounds.end(), sound);
    return sound && place != sounds.end() ? static_cast<int>(place - sounds.begin()) : -1;
  }

  struct {
    std::mutex lock;
    std::vector<std::pair<Sound, Stream>> streams;
  } running;
  std::vector<Wave> waves;
  /// The sound that each channel plays, or played last; 0 if it has played none.
  std::array<Sound, Channels> sounds{};
  Sound last = 0;
};

Speaker::Speaker() {
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
    if (Mix_OpenAudio(Stream::Rate, AUDIO_S16SYS, Stream::Channels, 1024) == 0) {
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
  const Sound sound = ++mixer_->last;
  if (clip->Length() > LongestWave) {
    if (std::unique_ptr<VorbisReader> reader = VorbisReader::Open(clip->Open())) {
      Stream stream(std::move(reader), volume, loop);
      const std::lock_guard guard(mixer_->running.lock);
      mixer_->running.streams.emplace_back(sound, std::move(stream));
      return sound;
    }
  }
  Mixer::Wave& wave = mixer_->WaveOf(clip);
  const Uint64 now = SDL_GetTicks64();
  if (now < wave.softUntil)
    volume *= SoftShare;
  else
    wave.softUntil = now + AtOnceMilliseconds;
  for (int channel = 0; wave.chunk && channel < Channels; ++channel) {
    if (Mix_Playing(channel)) continue;
    Mix_Volume(channel, MixerVolume(volume));
    if (Mix_PlayChannel(channel, wave.chunk, loop ? -1 : 0) < 0) return 0;
    mixer_->sounds[static_cast<size_t>(channel)] = sound;
    return sound;
  }
  return 0;
}

void Speaker::SetVolume(Sound sound, float volume) {
  if (!mixer_) return;
  mixer_->ChangeStream(sound, [volume](Stream& stream) { stream.SetVolume(volume); });
  if (const int channel = mixer_->ChannelOf(sound); channel >= 0) Mix_Volume(channel, MixerVolume(volume));
}

void Speaker::SetPaused(Sound sound, bool paused) {
  if (!mixer_) return;
  mixer_->ChangeStream(sound, [paused](Stream& stream) { stream.SetPaused(paused); });
  if (const int channel = mixer_->ChannelOf(sound); channel >= 0)
    paused ? Mix_Pause(channel) : Mix_Resume(channel);
}

void Speaker::Stop(Sound sound) {
  if (!mixer_) return;
  mixer_->ChangeStream(sound, [](Stream& stream) { stream.Stop(); });
  const int channel = mixer_->ChannelOf(sound);
  if (channel < 0) return;
  if (Mix_Paused(channel))
    Mix_HaltChannel(channel);
  else
    Mix_FadeOutChannel(channel, FadeMilliseconds);
}

}  // namespace tansy

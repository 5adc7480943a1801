#include "engine/audio/Stream.h"

#include <SDL.h>
#include <algorithm>
#include <array>

namespace tansy {

Stream::Stream(std::unique_ptr<VorbisReader> reader, float volume, bool loop)
    : reader_(std::move(reader)),
      decoded_(SDL_NewAudioStream(AUDIO_S16SYS, static_cast<Uint8>(reader_->Channels()),
                                  reader_->SampleRate(), AUDIO_S16SYS, Channels, Rate),
               SDL_FreeAudioStream),
      volume_(volume),
      loop_(loop) {}

bool Stream::AddTo(std::span<int16_t> mix) {
  const float target = paused_ || stopped_ ? 0 : volume_;
  if (paused_ && currentVolume_ == 0) return !stopped_;
  moment_.resize(mix.size());
  const size_t count = ReadSamples(moment_);
  const float step = (target - currentVolume_) / static_cast<float>(mix.size());
  for (size_t i = 0; i < count; ++i) {
    currentVolume_ += step;
    const float sum = static_cast<float>(mix[i]) + static_cast<float>(moment_[i]) * currentVolume_;
    mix[i] = static_cast<int16_t>(std::clamp(sum, -32768.0f, 32767.0f));
  }
  currentVolume_ = target;
  return !stopped_ && count == mix.size();
}

size_t Stream::ReadSamples(std::span<int16_t> samples) {
  // Decode a quarter of a second at a time. If each call decoded only what it needs, the processor's cache
  // would have lost the decoder's tables by the next call, and decoding would take nearly twice as long.
  constexpr int ahead = Rate * Channels * static_cast<int>(sizeof(int16_t)) / 4;
  const int wanted = static_cast<int>(samples.size_bytes());
  const int least = SDL_AudioStreamAvailable(decoded_.get()) < wanted ? wanted + ahead : wanted;
  std::array<int16_t, 4096> next;
  // Whether the sound was restarted and no sample was read since. If the next read returns no samples either,
  // the sound is empty, and this loop would restart it forever.
  bool hasBegunAnew = false;
  while (SDL_AudioStreamAvailable(decoded_.get()) < least) {
    if (const size_t count = reader_->Read(next)) {
      // If the samples can't be converted to the device's format, end the stream.
      if (SDL_AudioStreamPut(decoded_.get(), next.data(), static_cast<int>(count * sizeof(int16_t))) < 0)
        return 0;
      hasBegunAnew = false;
    } else if (loop_ && !hasBegunAnew) {
      reader_->Restart();
      hasBegunAnew = true;
    } else {
      SDL_AudioStreamFlush(decoded_.get());
      break;
    }
  }
  const int taken = SDL_AudioStreamGet(decoded_.get(), samples.data(), wanted);
  return static_cast<size_t>(std::max(0, taken)) / sizeof(int16_t);
}

}  // namespace tansy

#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/audio/VorbisReader.h"

struct _SDL_AudioStream;

namespace tansy {

/// A long sound that is read and decoded while it plays, so that only a small part of it is in memory. The
/// class is not thread-safe. The sound device runs `AddTo` on a thread of its own, so `Speaker` locks a mutex
/// before it uses a stream.
class Stream {
 public:
  Stream(std::unique_ptr<VorbisReader> reader, float volume, bool loop);

  void SetVolume(float volume) { volume_ = volume; }
  /// Pauses or resumes the stream. It keeps its position meanwhile.
  void SetPaused(bool paused) { paused_ = paused; }
  /// Makes the next `AddTo` fade the sound out and return false.
  void Stop() { stopped_ = true; }

  /// Adds the next samples to `mix`. If the volume was changed, it moves gradually to the new value during
  /// these samples, because a sudden change would click. A new stream begins at volume 0 for the same reason.
  /// Returns false when the stream has ended.
  bool AddTo(std::span<int16_t> mix);

  /// The format of `mix`: 16-bit samples, left and right alternating.
  static constexpr int Rate = 44100, Channels = 2;

 private:
  /// Writes the next samples of the sound to `samples` and returns their number. If the sound ends, `samples`
  /// is not filled completely.
  size_t ReadSamples(std::span<int16_t> samples);

  std::unique_ptr<VorbisReader> reader_;
  /// Decoded samples, converted to the device's format.
  std::shared_ptr<_SDL_AudioStream> decoded_;
  std::vector<int16_t> moment_;
  float volume_;
  float currentVolume_ = 0;
  bool loop_;
  bool paused_ = false;
  bool stopped_ = false;
};

}  // namespace tansy

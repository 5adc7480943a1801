#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/audio/VorbisReader.h"

struct _SDL_AudioStream;

namespace tansy {

/// A long sound that is read and decoded while it plays: no more than a moment of it lies in memory.
/// The sound device calls `AddTo` for its next moment; who else changes the stream keeps the device from
/// it meanwhile.
class Stream {
 public:
  Stream(std::unique_ptr<VorbisReader> reader, float volume, bool loop);

  void SetVolume(float volume) { volume_ = volume; }
  /// Holds the place.
  void SetPaused(bool paused) { paused_ = paused; }
  /// It is taken away after its next moment, in which it fades out.
  void Stop() { stopped_ = true; }

  /// Adds the next moment to what the device plays. Each change of the volume, the first one too, takes
  /// that long, so that none clicks. False when the stream has ended.
  bool AddTo(std::span<int16_t> mix);

  /// What the device plays: samples of 16 bits, left and right in turn.
  static constexpr int Rate = 44100, Channels = 2;

 private:
  /// As many samples as there are left.
  size_t Take(std::span<int16_t> samples);

  std::unique_ptr<VorbisReader> reader_;
  /// Holds what is decoded, in the form that the device wants.
  std::shared_ptr<_SDL_AudioStream> decoded_;
  std::vector<int16_t> moment_;
  float volume_;
  float heard_ = 0;
  bool loop_;
  bool paused_ = false;
  bool stopped_ = false;
};

}  // namespace tansy

#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/Delegate.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Component.h"

namespace tansy {

class Texture;

/// Plays a video into a texture, which a RawImage may show. A video is a folder of
/// the shipped files: its pictures in order of name, and "video.json" with the
/// pictures a second and, if there is any, the sound file:
///
///     {"frameRate": 12, "sound": "sound.ogg"}
///
/// Anything else cannot be played and ends in the next frame.
class VideoPlayer final : public Component {
 public:
  /// Its name in the folder of shipped files.
  void SetFile(std::string file) { file_ = std::move(file); }
  void SetTarget(std::shared_ptr<Texture> target) { target_ = std::move(target); }

  /// From the beginning.
  void Play();
  /// The last picture stays; nobody is told.
  void Stop();
  bool IsPlaying() const { return playing_; }

  /// The video has reached its end.
  Multicast<> Ended;

  void OnFrame() override;
  void OnDeactivate() override { Stop(); }

  HAS_MEMBERS(VideoPlayer)

 private:
  void Open();
  void Show(const std::string& picture);

  std::string file_;
  std::shared_ptr<Texture> target_;
  Ref<AudioSource> sound_;

  std::vector<std::string> pictures_;
  float frameRate_ = 0;
  double elapsed_ = 0;
  size_t shown_ = 0;
  int64_t startFrame_ = 0;
  bool playing_ = false;
};

}  // namespace tansy

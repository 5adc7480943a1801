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

/// Plays a video into a texture, which a RawImage may show. A video is a folder among the shipped files. It
/// contains the pictures, which are shown in order of their names, and "video.json" with the number of
/// pictures per second and, optionally, the sound file:
///
///     {"frameRate": 12, "sound": "sound.ogg"}
///
/// If the path that was set with `SetFile` leads to anything else, the video ends in the next frame.
class VideoPlayer final : public Component {
 public:
  /// Path of the video's folder, relative to `Folders::Shipped()`.
  void SetFile(std::string file) { file_ = std::move(file); }
  void SetTarget(std::shared_ptr<Texture> target) { target_ = std::move(target); }

  /// Plays the video from the beginning.
  void Play();
  /// Stops the video and its sound; the current picture stays visible. Doesn't raise `Ended`.
  void Stop();
  bool IsPlaying() const { return playing_; }

  /// Raised when the video has reached its end.
  Multicast<> Ended;

  void OnFrame() override;
  void OnAppPause(bool paused) override;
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
  /// The time of the last frame, in `Clock::RealTime`.
  double lastFrame_ = 0;
  size_t shownPicture_ = 0;
  int64_t startFrame_ = 0;
  bool playing_ = false;
};

}  // namespace tansy

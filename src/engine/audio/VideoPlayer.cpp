#include "engine/audio/VideoPlayer.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/graphics/Texture.h"

namespace tansy {

COMPONENT(VideoPlayer)
MEMBERS_OF(VideoPlayer, file_)

namespace {

struct VideoDescription {
  float frameRate = 0;
  std::string sound;
  MEMBERS(VideoDescription, frameRate, sound)
};

constexpr size_t NoneShown = static_cast<size_t>(-1);
/// The most seconds by which the video advances in one frame. After a longer time, the machine has slept, and
/// the sound has stopped meanwhile.
constexpr double LongestStep = 1;

}  // namespace

void VideoPlayer::Play() {
  Stop();
  playing_ = true;
  startFrame_ = Clock::Frame();
  elapsed_ = 0;
  shownPicture_ = NoneShown;
  try {
    Open();
  } catch (const JsonError& error) {
    Log::Warning("[VideoPlayer] " + file_ + "/video.json: " + error.Message());
  }
  lastFrame_ = Clock::RealTime();
}

/// Reads the list of pictures into `pictures_` and starts the sound. If `file_` is not a video, `pictures_`
/// stays empty.
void VideoPlayer::Open() {
  pictures_.clear();
  const std::optional<std::string> inside = Files::PathInside(Folders::Shipped(), file_);
  if (!inside) return;
  const std::string& folder = *inside;
  const std::optional<std::string> text = Files::Read(folder + "/video.json");
  if (!text) return;
  const auto description = ReadRecord<VideoDescription>(Json::Parse(*text));
  frameRate_ = description.frameRate;
  if (!(frameRate_ > 0)) return;
  for (const char* pattern : {"*.jpg", "*.png", "*.webp"})
    for (const std::string& name : Files::List(folder, pattern)) pictures_.push_back(folder + "/" + name);
  std::sort(pictures_.begin(), pictures_.end());
  // Don't play the video if its first picture can't be read. The others are probably damaged, too, and the
  // player would look at a dark screen until the video ends.
  if (!pictures_.empty() && !Texture::Load(pictures_.front())) {
    Log::Warning("[VideoPlayer] " + pictures_.front() + " can't be read.");
    pictures_.clear();
  }

  if (description.sound.empty() || pictures_.empty()) return;
  if (!sound_) sound_ = Object().Add<AudioSource>();
  sound_->SetClip(AudioClip::Load(folder + "/" + description.sound));
  sound_->Play();
}

void VideoPlayer::Stop() {
  playing_ = false;
  if (sound_) sound_->Stop();
}

void VideoPlayer::OnFrame() {
  if (!playing_ || startFrame_ == Clock::Frame()) return;
  // The sound goes on during a long frame, which the game's clock shortens. So follow the real time.
  const double now = Clock::RealTime();
  elapsed_ += std::min(now - lastFrame_, LongestStep);
  lastFrame_ = now;
  const double current = elapsed_ * static_cast<double>(frameRate_);
  if (current >= static_cast<double>(pictures_.size())) {
    Stop();
    Ended.Raise();
  } else if (const auto picture = static_cast<size_t>(current); picture != shownPicture_) {
    shownPicture_ = picture;
    Show(pictures_[picture]);
  }
}

void VideoPlayer::OnAppPause(bool paused) {
  if (!paused) lastFrame_ = Clock::RealTime();
}

void VideoPlayer::Show(const std::string& picture) {
  if (!target_) return;
  const std::shared_ptr<const Texture> source = Texture::Load(picture);
  if (!source) return;
  const int width = target_->Width(), height = target_->Height();
  for (int y = 0; y < height; ++y) {
    const Pixel* const from = source->Row(y * source->Height() / height);
    Pixel* const to = target_->Row(y);
    if (source->Width() == width)
      std::copy_n(from, width, to);
    else
      for (int x = 0; x < width; ++x) to[x] = from[x * source->Width() / width];
  }
  target_->MarkChanged();
}

}  // namespace tansy

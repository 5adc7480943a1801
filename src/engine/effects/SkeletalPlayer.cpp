/*
 * Plays named animations on numbered tracks and paints the skeleton in the resulting pose. `Play`
 * and `Queue` fill `tracks_`; `Animate` passes the time to `Advance`, which moves the tracks
 * forward, reports completed animations and starts queued ones. Painting only reads this state and
 * multiplies the poses of all tracks for each part. Callbacks run in the middle of a step and may
 * change `tracks_`, so a track must be looked up again after them.
 */
#include "engine/effects/SkeletalPlayer.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Painter.h"

namespace tansy {

MEMBERS_OF(SkeletalPlayer, data_, skin_, animation_, loop_, timeScale_, unscaledTime_)

namespace {

/// Seconds after which an animation completes if the data lacks it, or if it is only a pose without a length.
constexpr float ShortestLength = 0.5f;

/// Returns the pose of a simple movement that replaces an animation missing in the data. The name of the
/// animation decides which movement it is. Each movement begins in the set-up pose.
Pose Gesture(std::string_view name, double seconds) {
  // One turn takes 0.5 s, in which `hop` rises and falls once: at 0.25 s `swing` is 0 and `hop` is
  // 1. `breath` needs 2.5 s.
  const double turn = seconds / ShortestLength * glm::two_pi<double>();
  const auto swing = static_cast<float>(std::sin(turn)),
             hop = static_cast<float>(std::abs(std::sin(turn / 2)));
  // A breath takes five times as long as the other movements.
  const auto breath = static_cast<float>(std::sin(turn / 5));
  if (name.starts_with("idle")) return {.scale = {1 - 0.012f * breath, 1 + 0.025f * breath}};
  if (name.starts_with("walk")) return {.place = {0, 6 * hop, 0}, .angle = 3 * swing};
  if (name.starts_with("happy"))
    return {.place = {0, 26 * hop, 0}, .scale = {1 - 0.05f * swing, 1 + 0.05f * swing}};
  return {};
}

/// Whether `Gesture` moves a figure for an animation of this name.
bool IsGesture(std::string_view name) {
  return name.starts_with("idle") || name.starts_with("walk") || name.starts_with("happy");
}

}  // namespace

// --- Tracks ------------------------------------------------------------------------

const Animation* SkeletalPlayer::FindAnimation(const std::string& name) const {
  const Animation* const animation = data_ ? data_->animations.Find(name) : nullptr;
  // An animation whose keys are all at time 0 is a pose; it has parts, but no length.
  return animation && (animation->length > 0 || !animation->parts.Empty()) ? animation : nullptr;
}

const SkeletalPlayer::Track* SkeletalPlayer::FindTrack(int track) const {
  const auto found = tracks_.find(track);
  return found == tracks_.end() ? nullptr : &found->second;
}

void SkeletalPlayer::SetData(std::shared_ptr<const SkeletalData> data) {
  data_ = std::move(data);
  // Tracks point to animations inside the old data, so none may be kept. `PlayStartAnimation` also
  // does nothing unless the tracks are empty.
  tracks_.clear();
  Self().GetNode().LayoutChanged();
  PlayStartAnimation();
}

void SkeletalPlayer::SetSkin(std::string name) { Self().GetNode().SetLook(skin_, std::move(name)); }

void SkeletalPlayer::PlayStartAnimation() {
  if (tracks_.empty()) Play(0, animation_, loop_);
}

void SkeletalPlayer::CheckNames() {
  if (!data_) return;
  const auto warn = [this](const std::string& problem) {
    Log::Warning("[SkeletalPlayer] " + Self().Object().Path() + ": its data has no " + problem);
  };
  if (!animation_.empty() && !FindAnimation(animation_) && !IsGesture(animation_))
    warn("animation \"" + animation_ + "\"; the figure stands still");
  if (!skin_.empty() && !data_->skins.Has(skin_))
    warn("skin \"" + skin_ + "\"; the figure looks as without one");
}

// Leaves `waiting` alone, because `AdvanceTrack` starts one queued animation while others still
// wait. A length of 0 becomes 0.5 s, so a pose completes too and `Complete` has a length to divide
// by.
SkeletalPlayer::Track& SkeletalPlayer::Start(int number, const std::string& name, bool loop) {
  Track& track = tracks_[number];
  track.animation = FindAnimation(name);
  const float length = track.animation ? track.animation->length : 0;
  track.entry = {number, name, loop, length > 0 ? length : ShortestLength};
  track.play = ++playCount_;
  track.time = 0;
  track.passes = 0;
  track.completed = {};
  return track;
}

void SkeletalPlayer::Play(int track, const std::string& name, bool loop, Delegate<> completed) {
  Self().GetNode().LookChanged();
  if (name.empty()) {
    tracks_.erase(track);
    return;
  }
  Track& started = Start(track, name, loop);
  started.waiting.clear();
  started.completed = std::move(completed);
  WakeAnew();
}

void SkeletalPlayer::ShowFirstPose(int track, const std::string& name) {
  Play(track, name, false);
  // A length of 0 makes `IsOver` true at once, so the animation never completes. As it doesn't
  // loop, `Track::PoseOf` limits its time to 0.
  if (!name.empty()) tracks_[track].entry.length = 0;
}

void SkeletalPlayer::Queue(int track, const std::string& name, bool loop, float delay) {
  if (!FindTrack(track) && delay <= 0) return Play(track, name, loop);
  // May create an empty track, which counts as over at time 0: with a delay of 2, `due` is 2.
  // Behind a single run of 1.5 s and with a delay of 0.25, it is 1.75. Only the first in the queue
  // sets `due`; the others get theirs when their predecessor starts.
  Track& after = tracks_[track];
  after.waiting.push_back({name, loop, std::max(delay, 0.0f)});
  if (after.waiting.size() == 1) after.WaitForNext();
  Wake();
}

void SkeletalPlayer::ClearTracks() {
  tracks_.clear();
  Self().GetNode().LookChanged();
}

void SkeletalPlayer::SetToSetupPose() {
  std::erase_if(tracks_, [](const auto& one) { return one.second.IsOver() && one.second.waiting.empty(); });
  Self().GetNode().LookChanged();
}

std::string SkeletalPlayer::CurrentAnimation(int track) const {
  const Track* const found = FindTrack(track);
  return found ? found->entry.name : "";
}

float SkeletalPlayer::CurrentLength(int track) const {
  const Track* const found = FindTrack(track);
  return found ? found->entry.length : 0;
}

void SkeletalPlayer::SetTimeScale(float scale) {
  timeScale_ = scale;
  Wake();
}

// --- Time --------------------------------------------------------------------------

bool SkeletalPlayer::Animate(float seconds) {
  Advance(seconds);
  Self().GetNode().LookChanged();
  return timeScale_ > 0 && std::any_of(tracks_.begin(), tracks_.end(), [](const auto& one) {
           return !one.second.IsOver() || !one.second.waiting.empty();
         });
}

void SkeletalPlayer::Advance(float seconds) {
  const double passed = std::max(0.0, double{seconds} * timeScale_);
  // Callbacks may add and remove tracks, which can make the iterator invalid. So find the next track by its
  // number.
  for (auto track = tracks_.begin(); track != tracks_.end();) {
    const int number = track->first;
    AdvanceTrack(number, passed);
    // A higher track that a callback has just added is still advanced in this step, a lower one is
    // not.
    track = tracks_.upper_bound(number);
  }
}

void SkeletalPlayer::AdvanceTrack(int number, double seconds) {
  for (;;) {
    Track& track = tracks_[number];
    double until = track.time + seconds;
    // Stops at `due`, so that the next animation gets the rest of the step. With 0.3 s to go at
    // time 0.9 and `due` at 1, the track stops at 1 and the next animation begins with 0.2 s.
    if (!track.waiting.empty()) until = std::min(until, std::max(track.due, track.time));
    seconds -= until - track.time;
    track.time = until;
    // If `Complete` returns false, `track` may no longer exist and must not be touched.
    if (!track.IsOver() && track.time >= track.EndOfPass() && !Complete(track)) return;
    if (track.waiting.empty() || track.time < track.due) return;
    const Waiting next = std::move(track.waiting.front());
    track.waiting.erase(track.waiting.begin());
    Start(number, next.name, next.loop).WaitForNext();
  }
}

bool SkeletalPlayer::Complete(Track& track) {
  const auto passes = static_cast<int64_t>(track.time / track.entry.length);
  // A long step may cover several passes but is reported once: with a length of 0.5 and a time of
  // 1.7, `passes` becomes 3 and the next end is at 2. Counting at least one more pass guards
  // against rounding in the division.
  track.passes = track.entry.loop ? std::max(track.passes + 1, passes) : 1;
  if (!track.completed && Completed.Empty()) return true;
  // Copied because a callback may remove the track.
  const AnimationEntry entry = track.entry;
  const uint64_t play = track.play;
  // Each callback has its own guard: an error in `completed` must not keep `Completed` from being raised.
  Lifecycle::CallGuarded(Self(), "Completed", [&] { track.completed(); });
  Lifecycle::CallGuarded(Self(), "Completed", [&] { Completed.Raise(entry); });
  if (Self().Object().IsDestroyed()) tracks_.clear();
  const Track* const now = FindTrack(entry.track);
  // Compares the number, not the name: a callback may have started the same animation again.
  return now && now->play == play;
}

// --- Painting ----------------------------------------------------------------------

Pose SkeletalPlayer::Track::PoseOf(const std::string& part) const {
  // A single run holds its last pose. A loop is wrapped only for real animations; `Gesture` gets
  // the running time, since a breath spans five passes.
  const double length = entry.length, shown = entry.loop ? time : std::min(time, length);
  if (!animation) return part.empty() ? Gesture(entry.name, shown) : Pose();
  const Motion* const motion = animation->parts.Find(part);
  return motion ? motion->At(static_cast<float>(entry.loop ? std::fmod(shown, length) : shown)) : Pose();
}

Pose SkeletalPlayer::PoseOf(const std::string& part) const {
  Pose pose;
  for (const auto& [number, track] : tracks_) pose = pose * track.PoseOf(part);
  return pose;
}

void SkeletalPlayer::PaintFigure(Painter& painter) const {
  if (!data_) return;
  const Pose whole = PoseOf("");
  const Vec2 feet(data_->bounds.Center().x, data_->bounds.y);
  // Scales and turns the figure about the middle of the edge at `bounds.y`, so that this point
  // stays in place unless the pose moves it.
  const Affine figure = painter.Placement() * Affine::Shift(feet) * whole.Placement() * Affine::Shift(-feet);
  // Kept from before the loop, which overwrites the painter's tint; otherwise the alpha of one
  // limb would carry over to the next.
  const Color tint = painter.CurrentTint();
  const SkeletalData::Skin* const skin = data_->skins.Find(skin_);
  for (const auto& [name, limb] : data_->limbs) {
    const auto* const worn = skin ? skin->Find(name) : nullptr;
    // An empty sprite in the skin hides the limb instead of falling back to the limb's own sprite.
    const std::shared_ptr<const Sprite>& sprite = worn ? *worn : limb.sprite;
    if (!sprite) continue;
    const SkeletalData::Placed placed =
        data_->Place(name, [this](const std::string& part) { return PoseOf(part); });
    painter.SetPlacement(figure * placed.place);
    painter.SetTint(tint.WithAlpha(tint.a * whole.alpha * placed.alpha));
    painter.Picture(sprite->texture, sprite->area, SkeletalData::Frame(*sprite));
  }
}

}  // namespace tansy

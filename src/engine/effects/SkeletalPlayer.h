#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Delegate.h"
#include "engine/effects/Animated.h"
#include "engine/effects/SkeletalData.h"

namespace tansy {

class Painter;

/// An animation that was started on a track. `SkeletalPlayer::Completed` passes it to its listeners when the
/// animation completes.
struct AnimationEntry {
  int track = 0;
  std::string name;
  bool loop = false;
  /// Duration in seconds, without repetitions; 0 if only the first pose is held.
  float length = 0;
};

/// Base of the skeletal animations in the world and in the interface: plays animations by name. Mostly only
/// track 0 is needed. Animations on higher tracks are added on top.
///
/// An animation that the data lacks can be played, too. It lasts half a second and then completes, so that
/// callers waiting for its end continue. If its name begins with "idle", "walk" or "happy", the skeleton
/// makes a simple movement; otherwise it stays in its set-up pose.
class SkeletalPlayer : public Animated {
 public:
  const std::shared_ptr<const SkeletalData>& Data() const { return data_; }
  /// Clears all tracks, and plays the start animation if the template names one.
  void SetData(std::shared_ptr<const SkeletalData> data);
  const std::string& Skin() const { return skin_; }
  /// Changes the sprites of the limbs to those of the skin. If the data lacks the skin, the limbs keep their
  /// own sprites.
  void SetSkin(std::string name);
  bool HasAnimation(const std::string& name) const { return FindAnimation(name) != nullptr; }

  /// Replaces the running and the queued animations of the track, without raising `Completed` for them. An
  /// empty name only clears the track. `completed` is called each time the new animation completes, before
  /// `Completed` is raised.
  void Play(int track, const std::string& name, bool loop, Delegate<> completed = {});
  /// Shows the first pose of the animation, which then never completes.
  void ShowFirstPose(int track, const std::string& name);
  /// Plays the animation `delay` seconds after the running and the queued ones on the track have completed. A
  /// looping animation plays to the end of its current repetition.
  void Queue(int track, const std::string& name, bool loop, float delay);
  void ClearTracks();
  /// Returns the name of the current animation; empty if there is none. A completed animation remains the
  /// current one and holds its last pose until another one starts.
  std::string CurrentAnimation(int track = 0) const;
  /// Returns the duration of the current animation in seconds, without repetitions; 0 if there is none.
  float CurrentLength(int track = 0) const;
  /// Clears the tracks on which no animation is running or queued, so that their last pose is no longer held.
  void SetToSetupPose();
  /// Advances all tracks by `seconds`, multiplied by the time scale.
  void Advance(float seconds);

  /// Speed factor; 0 freezes the animation. A very high value, such as 10000, shows the last pose
  /// immediately.
  float TimeScale() const { return timeScale_; }
  void SetTimeScale(float scale);
  void SetUnscaledTime(bool on) { unscaledTime_ = on; }
  /// Whether the start animation loops.
  bool Loop() const { return loop_; }
  void SetLoop(bool loop) { loop_ = loop; }

  /// Raised when an animation completes. A looping one completes each time it reaches its end, but at most
  /// once per frame. Handlers may play, stop and destroy anything.
  Multicast<const AnimationEntry&> Completed;

  HAS_MEMBERS(SkeletalPlayer)

 protected:
  /// Plays the start animation, unless a track is already in use.
  void PlayStartAnimation();
  /// Logs a warning if the start animation or the skin has no effect because the data lacks it.
  void CheckNames();
  /// Paints the limbs with the painter's current placement and tint.
  void PaintFigure(Painter& painter) const;

 private:
  struct Waiting {
    std::string name;
    bool loop;
    float delay;
  };
  struct Track {
    AnimationEntry entry;
    /// The data of the animation; nullptr if the skeleton lacks it.
    const Animation* animation = nullptr;
    /// A number that is different for each started animation. It shows whether a callback has started another
    /// animation on the track.
    uint64_t play = 0;
    double time = 0;
    int64_t passes = 0;
    Delegate<> completed;
    std::vector<Waiting> waiting;
    /// The first queued animation starts when `time` reaches this value.
    double due = 0;

    bool IsOver() const { return entry.length <= 0 || (passes > 0 && !entry.loop); }
    double EndOfPass() const { return IsOver() ? time : static_cast<double>(passes + 1) * entry.length; }
    void WaitForNext() { due = waiting.empty() ? 0 : EndOfPass() + waiting.front().delay; }
    Pose PoseOf(const std::string& part) const;
  };

  bool Animate(float seconds) override;
  const Animation* FindAnimation(const std::string& name) const;
  const Track* FindTrack(int track) const;
  Track& Start(int track, const std::string& name, bool loop);
  void AdvanceTrack(int track, double seconds);
  /// Calls the callbacks for an animation that has reached its end. Returns false if one of them has cleared
  /// the track or started another animation on it.
  bool Complete(Track& track);
  Pose PoseOf(const std::string& part) const;

  std::shared_ptr<const SkeletalData> data_;
  std::string skin_;
  std::string animation_;
  bool loop_ = true;
  float timeScale_ = 1;
  std::map<int, Track> tracks_;
  uint64_t playCount_ = 0;
};

}  // namespace tansy

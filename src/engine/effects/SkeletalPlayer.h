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

/// A running animation, as `Completed` reports it.
struct AnimationEntry {
  int track = 0;
  std::string name;
  bool loop = false;
  /// Seconds of one pass; 0 for one that only holds its first pose.
  float length = 0;
};

/// What figures have in common, on the map and in the interface: they play animations
/// by name. One track is enough for most; what runs on higher ones moves the figure
/// on top of that.
///
/// An animation that the data lacks shows the set-up pose and completes after half a
/// second, so that nobody waits for it in vain. Meanwhile the figure keeps alive a
/// little if the name begins with "idle", "walk" or "happy".
class SkeletalPlayer : public Animated {
 public:
  const std::shared_ptr<const SkeletalData>& Data() const { return data_; }
  /// Begins anew with the start animation, if the figure has one.
  void SetData(std::shared_ptr<const SkeletalData> data);
  const std::string& Skin() const { return skin_; }
  /// One that the data lacks leaves the limbs' own sprites.
  void SetSkin(std::string name) { skin_ = std::move(name); }
  bool HasAnimation(const std::string& name) const { return Known(name) != nullptr; }

  /// Replaces what runs and waits on the track, without its `Completed`; an empty name
  /// puts nothing there. The handler is called each time this animation completes,
  /// before `Completed`.
  void Play(int track, const std::string& name, bool loop, Delegate<> completed = {});
  /// Shows the first pose and never completes.
  void Hold(int track, const std::string& name);
  /// Follows when what runs or waits there has completed, after a delay.
  void Queue(int track, const std::string& name, bool loop, float delay);
  void ClearTracks();
  /// The running animation's name, and its length in seconds; empty and 0 for none. An
  /// animation that has completed stays, with its last pose, until another follows.
  std::string CurrentAnimation(int track = 0) const;
  float CurrentLength(int track = 0) const;
  /// Lets go of the poses that completed animations hold.
  void SetToSetupPose();
  /// Moves on, as if this much time had passed.
  void Advance(float seconds);

  /// 10000 shows the end pose at once, 0 freezes.
  float TimeScale() const { return timeScale_; }
  void SetTimeScale(float scale);
  void SetUnscaledTime(bool on) { unscaledTime_ = on; }
  /// For the start animation, and for callers that play one as this says.
  bool Loop() const { return loop_; }
  void SetLoop(bool loop) { loop_ = loop; }

  /// Looped animations complete once for each pass, but not more than once in a frame.
  /// Handlers may play, stop and destroy anything.
  Multicast<const AnimationEntry&> Completed;

  HAS_MEMBERS(SkeletalPlayer)

 protected:
  /// Plays the start animation, unless somebody played another before.
  void Begin();
  /// In the figure's units, with the tint that holds now.
  void PaintFigure(Painter& painter) const;

 private:
  struct Waiting {
    std::string name;
    bool loop;
    float delay;
  };
  struct Track {
    AnimationEntry entry;
    /// Null for one that the data lacks.
    const Animation* animation = nullptr;
    /// Tells this animation from the next one on the track.
    uint64_t play = 0;
    double time = 0;
    int64_t passes = 0;
    Delegate<> completed;
    std::vector<Waiting> waiting;
    /// When the first one that waits takes over.
    double due = 0;

    bool IsOver() const { return entry.length <= 0 || (passes > 0 && !entry.loop); }
    double EndOfPass() const { return IsOver() ? time : static_cast<double>(passes + 1) * entry.length; }
    void WaitForNext() { due = waiting.empty() ? 0 : EndOfPass() + waiting.front().delay; }
    Pose PoseOf(const std::string& part) const;
  };

  bool Animate(float seconds) override;
  const Animation* Known(const std::string& name) const;
  const Track* On(int track) const;
  Track& Start(int track, const std::string& name, bool loop);
  void Move(int track, double seconds);
  /// False when something else runs on the track after the handlers.
  bool Complete(Track& track);
  Pose PoseOf(const std::string& part) const;

  std::shared_ptr<const SkeletalData> data_;
  std::string skin_;
  std::string animation_;
  bool loop_ = true;
  float timeScale_ = 1;
  std::map<int, Track> tracks_;
  uint64_t plays_ = 0;
};

}  // namespace tansy

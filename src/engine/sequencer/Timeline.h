#pragma once

#include <string>
#include <vector>

#include "engine/sequencer/TimelineItem.h"

namespace tansy {

/// Names who acts in the items on this object and below.
class ActorTrack : public Component {
 public:
  /// The name of an object in the scene, or its path. Below the timeline's root, if that has one.
  std::string actor;

  MEMBERS(ActorTrack, actor)
};

/// Plays a scene: the items on its object and below, each at its time. Those of the same time come
/// in the order of the objects.
class Timeline : public Component {
 public:
  enum class State { Inactive, Playing, PreviewPlaying, Scrubbing, Paused, Skipping, Replaying };

  /// Where the actors are looked for; anywhere without it.
  std::string rootName;
  /// It ends with its last item, or later.
  float duration = 0;
  /// Begins anew when it has come to its end.
  bool loops = false;

  State PlayState() const { return state_; }
  /// Everyone who has a track.
  std::vector<Ref<SceneObject>> Actors() const;

  /// From the beginning, or on after a pause. It never ends inside the call.
  void Play();
  /// An item may do this: those after it then wait.
  void Pause();
  void Resume();
  /// From the beginning, without waiting for anybody.
  void Replay();
  /// Runs back to the beginning, so that its items take back what they did, and ends.
  void Stop();
  /// On to the next item that may not be skipped, or to the end.
  void Skip();

  void OnFrame() override;

  MEMBERS(Timeline, rootName, duration, loops)

 protected:
  /// It has ended, and every item was told so.
  virtual void OnFinished() {}

 private:
  struct Entry {
    Ref<TimelineItem> item;
    Ref<SceneObject> actor;
    enum class Phase { Ahead, Running, Over, PassedOver } phase = Phase::Ahead;
    bool IsRunning() const { return phase == Phase::Running; }
    float End() const { return item->time + item->Length(); }
  };

  void Begin(State state);
  /// After its items have taken back what they did.
  void BeginAnew(State state);
  void FindItems();
  Ref<SceneObject> FindActor(const Ref<ActorTrack>& track) const;
  /// What comes next, up to that moment: the end of a running item, or the beginning of the next.
  Entry* NextDue(float until);
  /// Lets everything up to there happen, in its order, as long as the state stays. False when an
  /// item changed that.
  bool RunUntil(float end);
  float EndTime() const;
  void Rewind();
  /// Every item hears it.
  void LeaveItems();
  void Finish();

  State state_ = State::Inactive;
  State beforePause_ = State::Playing;
  float time_ = 0;
  std::vector<Entry> entries_;
  size_t next_ = 0;
  /// Tells the calls of an item that this run is over.
  uint64_t run_ = 0;
};

}  // namespace tansy

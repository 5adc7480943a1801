#pragma once

#include <string>
#include <vector>

#include "engine/sequencer/TimelineItem.h"

namespace tansy {

/// Names the actor of all timeline items on this object and below it: the scene object that they change.
class ActorTrack : public Component {
 public:
  /// Name or path of an object in the scene, or below the timeline's `rootName` if that is set.
  std::string actor;

  MEMBERS(ActorTrack, actor)
};

/// Plays a cut scene: runs the timeline items on its object and below, each at its time. Items with the same
/// time run in the order of their objects.
class Timeline : public Component {
 public:
  enum class State { Inactive, Playing, PreviewPlaying, Scrubbing, Paused, Skipping, Replaying };

  /// Name of the object below which the actors are searched. If empty, the whole scene is searched.
  std::string rootName;
  /// Minimum length in seconds. The timeline never ends before its last item.
  float duration = 0;
  /// Whether the timeline starts again after its end.
  bool loops = false;

  State PlayState() const { return state_; }
  /// Returns the actors of all ActorTracks on this object and below it, without duplicates.
  std::vector<Ref<SceneObject>> Actors() const;

  /// Plays from the beginning, or resumes after a pause. No item runs during the call: the first ones run in
  /// the timeline's next OnFrame.
  void Play();
  /// Pauses the timeline until `Resume`. If an item calls this, the items after it wait, too.
  void Pause();
  void Resume();
  /// Plays from the beginning. Items that would pause the cut scene don't do so in a replay.
  /// Unused by this game.
  void Replay();
  /// Runs the timeline backwards to its beginning, so that the items undo their effects, and ends it.
  void Stop();
  /// Skips to the next item that is not skippable, or to the end.
  void Skip();

  void OnFrame() override;

  MEMBERS(Timeline, rootName, duration, loops)

 protected:
  /// Called after the timeline has ended and all items have handled its end.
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
  /// Starts again from the beginning, in the given state. If the timeline is running, its items undo their
  /// effects first.
  void BeginAnew(State state);
  void FindItems();
  Ref<SceneObject> FindActor(const Ref<ActorTrack>& track) const;
  /// Returns the entry whose item begins or ends next, at the time `until` or before. Null if there is none.
  Entry* NextDue(float until);
  /// Runs all items that are due up to the time `end`, in order. Returns false if an item has paused, ended
  /// or restarted the timeline, or changed its state in another way.
  bool RunUntil(float end);
  float EndTime() const;
  void Rewind();
  /// Calls the items' callbacks for the end of the cut scene.
  void StopItems();
  void Finish();

  State state_ = State::Inactive;
  State beforePause_ = State::Playing;
  float time_ = 0;
  std::vector<Entry> entries_;
  size_t next_ = 0;
  /// Changes whenever the timeline starts or ends. If it differs after a call to an item, the item has ended
  /// or restarted the timeline.
  uint64_t run_ = 0;
};

}  // namespace tansy

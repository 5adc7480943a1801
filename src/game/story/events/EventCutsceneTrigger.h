#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

class Cutscene;

/// Triggers an event of the story when its last task is finished. The event's cut scene plays after the cut
/// scene of the task. If the game is closed before either cut scene has ended, it plays after the next start
/// of the game. Exists only while the town's map is loaded.
class EventCutsceneTrigger : public Component {
 public:
  /// Raised when an event of the story is triggered, with the id of the story event.
  static constexpr const char* TriggerEvent = "Event_Cutscene_trigger";

  /// Returns the trigger of the town's map; null while no map is loaded.
  static Ref<EventCutsceneTrigger> Current();

  /// Returns the id of the task whose cut scene is playing, or was cut off by the end of the last game
  /// session and comes again after this start; empty if there is none.
  static std::string UnseenTask();

  /// Called when a task is finished. Triggers the event for which this was the last unfinished task. If there
  /// are several such events, triggers none of them.
  void OnComplete(const std::string& taskName);
  /// Whether the cut scene of an event is about to play, either after the cut scene of a task or after the
  /// start of the game.
  bool IsNext() const { return taskScene_.Exists() || eventRoutine_ || isMissed_; }

  void OnBegin() override;

 private:
  Routine PlayAfterTaskCutscene(std::string taskCutsceneName);
  void OnCutsceneFinished(Cutscene& scene);
  Routine PlayEventCutscene();
  Routine PlayMissedCutscene();

  std::string eventCutsceneName;
  Ref<Cutscene> taskScene_;
  /// Runs from the end of the task's cut scene until the event's cut scene begins.
  RoutineHandle eventRoutine_;
  /// Whether the last game session ended before the event's cut scene was played.
  bool isMissed_ = false;
};

}  // namespace tansy

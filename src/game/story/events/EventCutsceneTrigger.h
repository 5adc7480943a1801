#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

class Cutscene;

/// Triggers an event of the story when its last task is finished. The event's cut scene plays after that of
/// the task, or after the next start if the game was closed before. Exists only in the map's scene.
class EventCutsceneTrigger : public Component {
 public:
  /// Raised with the event's id.
  static constexpr const char* TriggerEvent = "Event_Cutscene_trigger";

  /// Null outside the map's scene.
  static Ref<EventCutsceneTrigger> Current();

  /// Called when a task is finished. Triggers the event that was only waiting for this task. If several
  /// events were waiting for it, none of them is triggered.
  void OnComplete(const std::string& taskName);
  /// Whether an event's cut scene is about to play, either after that of its task or after the start of the
  /// game.
  bool IsNext() const { return taskScene_.Exists() || isMissed_; }

  void OnBegin() override;

 private:
  Routine PlayAfterTaskCutscene(std::string taskCutsceneName);
  void OnCutsceneFinished(Cutscene& scene);
  Routine PlayEventCutscene();
  Routine PlayMissedCutscene();

  std::string eventCutsceneName;
  Ref<Cutscene> taskScene_;
  /// Whether the last game session ended before the event's cut scene was played.
  bool isMissed_ = false;
};

}  // namespace tansy

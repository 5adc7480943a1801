#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

class Cutscene;

/// Lets an event of the story happen when its last task is finished. Its own scene follows that of
/// the task, or the next start if the game ends before. Stands in the map's scene.
class EventCutsceneTrigger : public Component {
 public:
  /// Raised with the event's id.
  static constexpr const char* TriggerEvent = "Event_Cutscene_trigger";

  /// None outside the map's scene.
  static Ref<EventCutsceneTrigger> Current();

  /// When one task makes two events due, neither happens.
  void OnComplete(const std::string& taskName);
  /// Whether an event's scene is about to play: after the scene of its task, or after the start.
  bool IsNext() const { return taskScene_.Exists() || isMissed_; }

  void OnBegin() override;

 private:
  Routine PlayAfterTaskCutscene(std::string taskCutsceneName);
  void OnCutsceneFinished(Cutscene& scene);
  Routine PlayEventCutscene();
  Routine PlayMissedCutscene();

  std::string eventCutsceneName;
  Ref<Cutscene> taskScene_;
  /// The last run ended before the event's scene.
  bool isMissed_ = false;
};

}  // namespace tansy

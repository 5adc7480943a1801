#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

class Cutscene;

/// Lets an event of the story happen when its last task is finished. Its own scene follows that of
/// the task. Stands in the map's scene.
class EventCutsceneTrigger : public Component {
 public:
  /// Raised with the event's id.
  static constexpr const char* TriggerEvent = "Event_Cutscene_trigger";

  /// None outside the map's scene.
  static Ref<EventCutsceneTrigger> Current();

  /// When one task makes two events due, neither happens.
  void OnComplete(const std::string& taskName);
  /// The event's scene comes right after the one that plays.
  bool IsNext() const { return taskScene_.Exists(); }

 private:
  Routine PlayAfterTaskCutscene(std::string taskCutsceneName);
  void OnCutsceneFinished(Cutscene& scene);
  Routine PlayEventCutscene();

  std::string eventCutsceneName;
  Ref<Cutscene> taskScene_;
};

}  // namespace tansy

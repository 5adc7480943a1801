#pragma once

#include "engine/sequencer/TimelineItem.h"

namespace tansy {

/// Moves its object to the map position of the task that the cut scene is named after, so that many tasks can
/// share one cut scene. An object with an `ActorTrack` is moved to the nearest ground.
class TaskPlace : public TimelineGlobalEvent {
 public:
  /// The distance from the task's position at which the object is placed.
  Vec3 offset{0};

  void Initialize() override;
  void Trigger() override {}

  DERIVED_MEMBERS(TaskPlace, TimelineItem, offset)
};

}  // namespace tansy

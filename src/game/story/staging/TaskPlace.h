#pragma once

#include "engine/sequencer/TimelineItem.h"

namespace tansy {

/// Moves its object to the map position of the task that the scene is named after, so that many tasks can
/// share one scene. An object with an `ActorTrack` is moved to the nearest ground.
class TaskPlace : public TimelineGlobalEvent {
 public:
  /// Added to the task's position.
  Vec3 offset{0};

  void Initialize() override;
  void Trigger() override {}

  DERIVED_MEMBERS(TaskPlace, TimelineItem, offset)
};

}  // namespace tansy

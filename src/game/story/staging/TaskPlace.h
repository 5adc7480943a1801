#pragma once

#include "engine/sequencer/TimelineItem.h"

namespace tansy {

/// Moves its object to the map position of the task whose id is the name of the cut scene. With this event,
/// the cut scenes of many tasks can be made from one template. An object with an `ActorTrack` is placed on
/// the ground nearest to that position.
class TaskPlace : public TimelineGlobalEvent {
 public:
  /// The distance from the task's position at which the object is placed.
  Vec3 offset{0};

  void Initialize() override;
  void Trigger() override {}

  DERIVED_MEMBERS(TaskPlace, TimelineItem, offset)
};

}  // namespace tansy

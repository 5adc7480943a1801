#pragma once

#include "engine/sequencer/TimelineItem.h"

namespace tansy {

/// Puts its object where the task of the scene's name has its place on the map, so that one scene
/// serves many tasks. The place of an ActorTrack is on the ground beside it.
class TaskPlace : public TimelineGlobalEvent {
 public:
  /// From that place on.
  Vec3 offset{0};

  void Initialize() override;
  void Trigger() override {}

  DERIVED_MEMBERS(TaskPlace, TimelineItem, offset)
};

}  // namespace tansy

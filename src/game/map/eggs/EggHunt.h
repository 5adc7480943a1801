#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

/// A daily egg hunt: hens hide eggs on the map, and each egg that the player finds gives a little energy.
/// Must be on the same object as the `MapEggManager`, which knows the hiding places.
///
/// The eggs are stored on the device only, but the day of the last hunt is part of the saved game. If the
/// player changes to another device after today's hunt has begun, they find no eggs there until the next day.
class EggHunt : public Component {
 public:
  /// The task that builds the hen house. There are no hunts before it is finished.
  std::string TaskId;

  /// Returns the day of the last hunt, counted from 1 January of the year 1; 0 before the first hunt.
  static int32_t Day();
  /// Sets the day of the last hunt to `day`, which comes from another saved game. Also removes the current
  /// eggs. Unless `day` is today, a new hunt can begin at once.
  static void Restore(int32_t day);

  void OnBegin() override;

  HAS_MEMBERS(EggHunt)

 private:
  void Look();
  void OnFound(const Vec3& pixel, const std::string& kind);
};

}  // namespace tansy

#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

/// A daily egg hunt: hens hide eggs on the map, and each egg that the player finds gives a little energy.
/// Must be on the same object as the `MapEggManager`, which knows the hiding places. The hunt is stored on
/// the device only.
class EggHunt : public Component {
 public:
  /// The task that builds the hen house. There are no hunts before it is finished.
  std::string TaskId;

  void OnBegin() override;

  HAS_MEMBERS(EggHunt)

 private:
  void UpdateEggs();
  void OnFound(const Vec3& pixel, const std::string& kind);
};

}  // namespace tansy

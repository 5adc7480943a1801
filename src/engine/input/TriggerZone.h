#pragma once

#include <vector>

#include "engine/input/BoxCollider.h"

namespace tansy {

/// Calls `OnTriggerEnter` on the components of its object when the BoxCollider of another object begins to
/// overlap the object's own BoxCollider, as seen from the front. Checks this in every third frame.
class TriggerZone final : public Component {
 public:
  void OnDeactivate() override { inside_.clear(); }
  void OnFrame() override;

 private:
  std::vector<Ref<BoxCollider>> inside_;
};

}  // namespace tansy

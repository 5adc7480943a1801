#pragma once

#include <vector>

#include "engine/input/BoxCollider.h"

namespace tansy {

/// Tells its object when the box of another one enters its own, as they are seen from the front: the
/// components of the object hear `OnTriggerEnter` with that box, once for each time it comes in.
class TriggerZone final : public Component {
 public:
  void OnDeactivate() override { inside_.clear(); }
  void OnFrame() override;

 private:
  std::vector<Ref<BoxCollider>> inside_;
};

}  // namespace tansy

#pragma once

namespace tansy {

/// Promotes other games when the player comes back to this one.
class PloverSystem {
 public:
  static void Init() {}
};

}  // namespace tansy

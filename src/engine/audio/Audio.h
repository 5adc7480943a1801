#pragma once

namespace tansy {

/// The engine's audio pass: clips run for their length, heard or not.
class Audio {
 public:
  static void Advance(float seconds);
};

}  // namespace tansy

#pragma once

namespace tansy {

/// Prepares free memory, so that the game can use it without a delay. The system maps a page of new memory
/// only when the program first writes to it. On some machines, this is so slow that a panel would open late.
/// So a background thread writes to free pages ahead of time.
class ReadyMemory {
 public:
  /// Starts keeping memory ready, until the engine quits.
  static void Keep();
};

}  // namespace tansy

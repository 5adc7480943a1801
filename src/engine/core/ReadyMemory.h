#pragma once

namespace tansy {

/// Keeps free memory in the program that the system has already mapped. The system maps a page of new memory
/// only when it is first written. On some machines this is so slow that it would delay the first frame of a
/// panel, so a background thread writes to free pages ahead of time.
class ReadyMemory {
 public:
  /// Starts keeping memory ready, until the engine quits.
  static void Keep();
};

}  // namespace tansy

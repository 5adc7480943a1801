#pragma once

namespace tansy {

/// Keeps memory ready that the system has already mapped. The system maps each page when it
/// is first written, which takes up to ten times as long on some machines and would delay the
/// first frame of a panel. A background thread therefore writes to free pages ahead of time.
class ReadyMemory {
 public:
  /// Starts keeping memory ready, until the engine quits.
  static void Keep();
};

}  // namespace tansy

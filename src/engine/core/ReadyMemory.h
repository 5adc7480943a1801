#pragma once

namespace tansy {

/// The system hands out each page of memory when it is first touched, and some machines take ten times
/// as long for that as others: the first frame of a panel would be late there. So a thread beside the
/// game keeps touched memory ready for whoever needs some.
class ReadyMemory {
 public:
  /// Until the run ends.
  static void Keep();
};

}  // namespace tansy

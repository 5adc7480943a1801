#pragma once

namespace tansy {

/// The engine's web pass: moves every running request and delivers what arrived.
class Web {
 public:
  static void Poll();
};

}  // namespace tansy

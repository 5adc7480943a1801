#include "base/Delegate.h"

namespace tansy {

DelegateIdentity DelegateIdentity::New() {
  static uint64_t last = 0;
  DelegateIdentity identity;
  identity.function_[0] = ++last;
  // Marks the identity as a number, so that it never equals one that contains a function pointer.
  identity.function_[1] = ~uint64_t{0};
  return identity;
}

}  // namespace tansy

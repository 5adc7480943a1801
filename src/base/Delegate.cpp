#include "base/Delegate.h"

namespace tansy {

DelegateIdentity DelegateIdentity::New() {
  static uint64_t last = 0;
  DelegateIdentity identity;
  identity.function_[0] = ++last;
  // Marks the identity as one that contains a number and no function pointer, so that it never equals the
  // identity of a function.
  identity.function_[1] = ~uint64_t{0};
  return identity;
}

}  // namespace tansy

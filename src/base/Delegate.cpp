#include "base/Delegate.h"

namespace tansy {

DelegateIdentity DelegateIdentity::New() {
  static uint64_t last = 0;
  DelegateIdentity identity;
  identity.function_[0] = ++last;
  // `function_` can hold a function pointer or, as here, a number. No function pointer contains this value,
  // so the new identity never equals that of a function.
  identity.function_[1] = ~uint64_t{0};
  return identity;
}

}  // namespace tansy

#include "support/Allocations.h"

#include <cstddef>

extern "C" __attribute__((weak)) int __sanitizer_install_malloc_and_free_hooks(
    void (*taken)(const volatile void*, size_t), void (*freed)(const volatile void*));

namespace tansy {

namespace {

// Whether allocations are counted now, and their number. Each thread has its own values, because other
// threads may allocate memory at the same time.
thread_local bool IsCounting = false;
thread_local int Taken = 0;

}  // namespace

std::optional<int> CountAllocations(const std::function<void()>& work) {
  if (!__sanitizer_install_malloc_and_free_hooks) return std::nullopt;
  static const bool isInstalled = __sanitizer_install_malloc_and_free_hooks(
      [](const volatile void*, size_t) { Taken += IsCounting; }, [](const volatile void*) {});
  if (!isInstalled) return std::nullopt;
  Taken = 0;
  IsCounting = true;
  work();
  IsCounting = false;
  return Taken;
}

}  // namespace tansy

#pragma once

#include <functional>
#include <optional>

namespace tansy {

/// Returns how often `work` allocates memory on this thread. The address sanitizer counts; without it, the
/// result is nullopt.
std::optional<int> CountAllocations(const std::function<void()>& work);

}  // namespace tansy

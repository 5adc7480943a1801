#pragma once

#include <functional>
#include <optional>

namespace tansy {

/// Returns how often `work` allocates memory on this thread. Returns nullopt in builds without the address
/// sanitizer, which is needed for counting.
std::optional<int> CountAllocations(const std::function<void()>& work);

}  // namespace tansy

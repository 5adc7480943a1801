#pragma once

#include <functional>
#include <optional>

namespace tansy {

/// How often memory is taken while `work` runs. The address checks do the
/// counting; none in a program that was built without them.
std::optional<int> CountAllocations(const std::function<void()>& work);

}  // namespace tansy

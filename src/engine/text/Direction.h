#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>
#include <vector>

namespace tansy {

/// How deep each byte of the text is nested in runs of opposite direction: even
/// levels read to the right, odd ones to the left. Empty when all of it reads to
/// the right.
std::vector<uint8_t> DirectionLevels(std::string_view text);

/// The order in which the runs of one line stand from left to right.
std::vector<int32_t> VisualOrder(const std::vector<uint8_t>& levels);

}  // namespace tansy

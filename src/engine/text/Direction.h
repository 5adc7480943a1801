#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>
#include <vector>

namespace tansy {

/// Returns the direction in which each byte of the text is read, as a level of the Unicode bidirectional
/// algorithm: even levels are read from left to right, odd levels from right to left. A higher level is
/// nested in a lower one, like an English name in an Arabic sentence. Empty if the whole text is read from
/// left to right.
std::vector<uint8_t> DirectionLevels(std::string_view text);

/// Returns the indexes of the text runs of a line in the order in which they are drawn from left to right.
/// `levels` holds the level of each run (see DirectionLevels).
std::vector<int32_t> VisualOrder(const std::vector<uint8_t>& levels);

}  // namespace tansy

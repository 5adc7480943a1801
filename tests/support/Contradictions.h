#pragma once

#include <string>
#include <vector>

namespace tansy {

/// Returns each place where the player's progress contradicts the store or itself: wallet, boards and bags,
/// story, pass, album and collection book. Must be empty at the end of every frame:
///
///     EXPECT_THAT(FindContradictions(), ::testing::IsEmpty());
std::vector<std::string> FindContradictions();

}  // namespace tansy

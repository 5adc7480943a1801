#pragma once

#include <string>
#include <vector>

namespace tansy {

/// Compares the player's progress with the saved game and with itself: wallet, boards and bags, story,
/// battle pass, album and collection book. Returns a description of each contradiction. There must be none at
/// the end of any frame:
///
///     EXPECT_THAT(FindContradictions(), ::testing::IsEmpty());
std::vector<std::string> FindContradictions();

}  // namespace tansy

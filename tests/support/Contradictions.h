#pragma once

#include <string>
#include <vector>

namespace tansy {

/// Where the player's things contradict what the store holds of them, or one another: wallet, boards and
/// bags, story, pass, album and collection book. Nothing may at the end of any frame, whatever was played:
///
///     EXPECT_THAT(FindContradictions(), ::testing::IsEmpty());
std::vector<std::string> FindContradictions();

}  // namespace tansy

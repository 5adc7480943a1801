#pragma once

#include <optional>

#include "base/DateTime.h"

namespace tansy {

/// When something last happened in the shop, under a key of the store, by the game's clock. A stamp
/// of a moment to come is one of a clock that was wrong: it becomes now, so that nothing waits for
/// that day, and nothing comes twice either.
namespace ShopStamp {

/// None when it never happened, or when the text can't be read.
std::optional<DateTime> Read(const char* key);
bool IsOfToday(const char* key);
/// Notes that it happens now.
void Write(const char* key);

}  // namespace ShopStamp

}  // namespace tansy

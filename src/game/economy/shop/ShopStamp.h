#pragma once

#include <optional>

#include "base/DateTime.h"

namespace tansy {

/// Saves when something last happened in the shop, by key and by the server's clock. If a saved time is in
/// the future, the clock was wrong when it was saved. The current time then replaces it, so that the player
/// neither has to wait until that time nor gets something twice.
namespace ShopStamp {

/// Returns the saved time; nullopt if there is none, or if it can't be read.
std::optional<DateTime> Read(const char* key);
bool IsOfToday(const char* key);
/// Saves the current time.
void Write(const char* key);

}  // namespace ShopStamp

}  // namespace tansy

#pragma once

#include <optional>

#include "base/DateTime.h"

namespace tansy {

/// Saves when something last happened in the shop, in server time. Each event has its own save key. If a
/// saved time is in the future, the clock was wrong when it was saved. `Read` then replaces it with the
/// current time, so that the player doesn't have to wait until that time.
namespace ShopStamp {

/// Returns the saved time; nullopt if there is none, or if it can't be read.
std::optional<DateTime> Read(const char* key);
bool IsOfToday(const char* key);
/// Saves the current time.
void Write(const char* key);

}  // namespace ShopStamp

}  // namespace tansy

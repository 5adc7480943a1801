#pragma once

#include <optional>

#include "base/DateTime.h"

namespace tansy {

/// Times at which something last happened in the shop, saved by key and measured by the server's clock. A
/// time in the future was saved while the clock was wrong. It is replaced by the current time, so that
/// nothing waits for that day and nothing happens twice.
namespace ShopStamp {

/// Returns nullopt if it never happened, or if the saved text can't be read.
std::optional<DateTime> Read(const char* key);
bool IsOfToday(const char* key);
/// Saves the current time.
void Write(const char* key);

}  // namespace ShopStamp

}  // namespace tansy

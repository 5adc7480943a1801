#pragma once

#include <string>

#include "base/Json.h"

namespace tansy {

/// Reads a JSON file, given by its path relative to the content folder. The file may have comments that begin
/// with "//". Returns null if the file is missing. Returns null and logs a warning if it is not valid JSON.
Json ReadContent(const std::string& file);

}  // namespace tansy

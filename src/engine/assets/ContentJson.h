#pragma once

#include <string>

#include "base/Json.h"

namespace tansy {

/// A JSON file of the content folder, named by its path from there on. People write
/// these, so a "//" begins a comment. One that can't be read is told in the log and
/// reads as null; a missing one just reads as null.
Json ReadContent(const std::string& file);

}  // namespace tansy

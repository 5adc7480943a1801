#pragma once

#include <string>

namespace tansy {

/// Replaces the `//` comments of hand-written JSON with blanks, so that lines
/// and columns in error messages stay correct.
void BlankComments(std::string& text);

}  // namespace tansy

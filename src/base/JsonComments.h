#pragma once

#include <string>

namespace tansy {

/// Writes blanks over the `//` comments of a JSON text that somebody writes by hand, so that
/// lines and columns in messages stay right.
void BlankComments(std::string& text);

}  // namespace tansy

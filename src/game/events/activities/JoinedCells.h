#pragma once

#include <optional>
#include <string>

namespace tansy {

/// A list that stands in two columns of a table, like "Aim1" and "Aim2". Neither may be missing, but the
/// second may be empty.
struct JoinedCells {
  std::optional<std::string> first, second;

  std::string Text() const {
    if (!first || !second) return "";
    return second->empty() ? *first : *first + ";" + *second;
  }
};

}  // namespace tansy

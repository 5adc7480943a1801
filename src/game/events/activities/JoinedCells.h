#pragma once

#include <optional>
#include <string>

namespace tansy {

/// A list whose text is split over two columns of a table, like "Aim1" and "Aim2". If either column is
/// missing, the list is empty.
struct JoinedCells {
  std::optional<std::string> first, second;

  std::string Text() const {
    if (!first || !second) return "";
    return second->empty() ? *first : *first + ";" + *second;
  }
};

}  // namespace tansy

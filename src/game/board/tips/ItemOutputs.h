#pragma once

#include <string>
#include <vector>

namespace tansy {

class MergeItemDefinition;

/// The template names of what an item can give, as shown in the panels about items.
struct ItemOutputs {
  /// The number of items for which a panel has room.
  static constexpr size_t Most = 12;

  std::vector<std::string> own;
  /// What the next item of the chain gives, but this item doesn't.
  std::vector<std::string> next;

  static ItemOutputs Of(const MergeItemDefinition& item);
};

}  // namespace tansy

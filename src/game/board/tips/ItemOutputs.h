#pragma once

#include <string>
#include <vector>

namespace tansy {

class MergeItemDefinition;

/// What an item can give, as the panels about items show it: a list of template names without duplicates,
/// limited to the number for which these panels have room.
struct ItemOutputs {
  static constexpr size_t Most = 12;

  std::vector<std::string> own;
  /// Items that this item doesn't give, but the next item of its chain does.
  std::vector<std::string> next;

  static ItemOutputs Of(const MergeItemDefinition& item);
};

}  // namespace tansy

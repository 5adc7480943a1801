#pragma once

#include <string>
#include <vector>

namespace tansy {

class MergeItemDefinition;

/// What an item can give, as the tips about it show it: template names without repetition, and
/// no more than a tip has room for.
struct ItemOutputs {
  static constexpr size_t Most = 12;

  std::vector<std::string> own;
  /// What only the next level of its chain adds.
  std::vector<std::string> next;

  static ItemOutputs Of(const MergeItemDefinition& item);
};

}  // namespace tansy

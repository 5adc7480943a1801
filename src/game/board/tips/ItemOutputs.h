#pragma once

#include <string>
#include <vector>

namespace tansy {

class MergeItemDefinition;

/// What an item can give, as the tips show it: template names without duplicates, up to the number that fits
/// into a tip.
struct ItemOutputs {
  static constexpr size_t Most = 12;

  std::vector<std::string> own;
  /// Outputs that only the next item of the chain gives.
  std::vector<std::string> next;

  static ItemOutputs Of(const MergeItemDefinition& item);
};

}  // namespace tansy

#pragma once

#include <string>
#include <vector>

namespace tansy {

class MergeItemDefinition;

/// The template names of what an item can give. Shown in the panels about items, which have room for `Most`
/// of them.
struct ItemOutputs {
  static constexpr size_t Most = 12;

  std::vector<std::string> own;
  /// What the next item of the chain gives, but this item doesn't.
  std::vector<std::string> next;

  static ItemOutputs Of(const MergeItemDefinition& item);
};

}  // namespace tansy

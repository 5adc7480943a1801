#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

class MergeItemDefinition;

/// A chain of items, in which two equal items merge into the next one.
class MergeItemChain {
 public:
  static constexpr int32_t k_MAX_CHAIN_PLANNED_FOR = 18;
  using DefinitionRef = std::shared_ptr<const MergeItemDefinition>;

  /// The items in order: position 1 has index 0. An entry is nullptr if the chain has a gap there.
  std::array<DefinitionRef, k_MAX_CHAIN_PLANNED_FOR> Chain;
  /// Number of items in the chain, not counting gaps.
  int32_t ChainSize = 0;

  void AddDef(const DefinitionRef& definition);
  /// Returns the item at the position, counted from 1. Returns nullptr for a gap or a position outside the
  /// chain.
  DefinitionRef At(int32_t place) const;
  /// Returns the item that double energy gives in place of `definition`. Returns nullptr if the next position
  /// is empty or above `ChainSize`, which happens near the end of a chain with gaps.
  DefinitionRef GetNextAfter(const DefinitionRef& definition) const;

  /// Finds the item directly before `definition` in its chain. Returns false if there is none.
  static bool GetBeforeChainItem(const DefinitionRef& definition, DefinitionRef& before);
  /// Finds the item directly after `definition` in its chain. Returns false if there is none.
  static bool GetAfterChainItem(const DefinitionRef& definition, DefinitionRef& after);
  /// Adds the item to the chain of its key, which is created if it doesn't exist. Returns nullptr if the item
  /// has no key.
  static std::shared_ptr<MergeItemChain> AddToChain(const DefinitionRef& definition);

  static inline RunState<OrderedMap<std::string, std::shared_ptr<MergeItemChain>>> TotalChainsDict;
};

}  // namespace tansy

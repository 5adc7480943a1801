#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

class MergeItemDefinition;

/// A chain of items: two items of the same kind merge into the next item of the chain.
class MergeItemChain {
 public:
  static constexpr int32_t k_MAX_CHAIN_PLANNED_FOR = 18;
  using DefinitionRef = std::shared_ptr<const MergeItemDefinition>;

  /// The items of the chain, lowest first: the item at position 1 has index 0. Entries without an item are
  /// nullptr.
  std::array<DefinitionRef, k_MAX_CHAIN_PLANNED_FOR> Chain;
  /// Number of items in the chain. Positions without an item don't count.
  int32_t ChainSize = 0;

  void AddDef(const DefinitionRef& definition);
  /// Returns the item at position `place`, from 1. Returns nullptr if there is no item at this position.
  DefinitionRef At(int32_t place) const;
  /// Returns the next item of the chain; nullptr if there is none. If the chain has gaps, items at positions
  /// above `ChainSize` aren't found. Only used for double energy; for anything else, use `GetAfterChainItem`.
  DefinitionRef GetNextAfter(const DefinitionRef& definition) const;

  /// Finds the item directly before `definition` in its chain. Returns false if there is none.
  static bool GetBeforeChainItem(const DefinitionRef& definition, DefinitionRef& before);
  /// Finds the item directly after `definition` in its chain. Returns false if there is none.
  static bool GetAfterChainItem(const DefinitionRef& definition, DefinitionRef& after);
  /// Adds the item to the chain to which it belongs, and creates this chain if it doesn't exist yet. Returns
  /// nullptr if the item belongs to no chain.
  static std::shared_ptr<MergeItemChain> AddToChain(const DefinitionRef& definition);

  static inline RunState<OrderedMap<std::string, std::shared_ptr<MergeItemChain>>> TotalChainsDict;
};

}  // namespace tansy

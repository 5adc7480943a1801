#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

class MergeItemDefinition;

/// A ladder of items: two of one make the next.
class MergeItemChain {
 public:
  static constexpr int32_t k_MAX_CHAIN_PLANNED_FOR = 18;
  using DefinitionRef = std::shared_ptr<const MergeItemDefinition>;

  /// By place; there may be gaps.
  std::array<DefinitionRef, k_MAX_CHAIN_PLANNED_FOR> Chain;
  /// How many joined.
  int32_t ChainSize = 0;

  void AddDef(const DefinitionRef& definition);
  /// The member at a place, from 1; none for a gap and outside the chain.
  DefinitionRef At(int32_t place) const;
  /// What double energy gives in place of the item. None behind a gap.
  DefinitionRef GetNextAfter(const DefinitionRef& definition) const;

  /// The direct neighbours in the item's chain; false when there is none.
  static bool GetBeforeChainItem(const DefinitionRef& definition, DefinitionRef& before);
  static bool GetAfterChainItem(const DefinitionRef& definition, DefinitionRef& after);
  /// The chain of the item's key, made when it is the first; none for an item without a key.
  static std::shared_ptr<MergeItemChain> AddToChain(const DefinitionRef& definition);

  static inline RunState<OrderedMap<std::string, std::shared_ptr<MergeItemChain>>> TotalChainsDict;
};

}  // namespace tansy

/*
 * Sorts item definitions into chains by position and answers which item comes before or after
 * another. `AddToChain` finds or creates the chain in `TotalChainsDict`, then `AddDef` fills its
 * slot. The neighbour lookups go through `At`, so they depend on every definition having been
 * added first.
 */
#include "game/board/items/MergeItemChain.h"

#include "base/Format.h"
#include "base/Log.h"
#include "game/board/items/MergeItemDefinition.h"

namespace tansy {

// `ChainPosition` must already be set. Position 1 goes to index 0 and 18 to index 17; 0 and 19 are
// rejected.
void MergeItemChain::AddDef(const DefinitionRef& definition) {
  const int32_t place = definition->ChainPosition - 1;
  if (place < 0 || place >= k_MAX_CHAIN_PLANNED_FOR) {
    Log::Error("该物体的配表的匹配链位置设置错误（小于1或大于匹配量长度）: " + definition->ItemName() +
               Format(".请修改配表! (MergeObjectConfig, {0}: \"Level\" isn't from 1 to {1}; no chain has it)",
                      definition->PrefabName, k_MAX_CHAIN_PLANNED_FOR));
    return;
  }
  // The later definition replaces the earlier one in this slot.
  if (const DefinitionRef& present = Chain[static_cast<size_t>(place)])
    Log::Warning(Format("[MergeObjectConfig] {0} and {1} are both step {2} of {3}", present->PrefabName,
                        definition->PrefabName, place + 1, definition->ChainID()));
  Chain[static_cast<size_t>(place)] = definition;
  ++ChainSize;
}

MergeItemChain::DefinitionRef MergeItemChain::At(int32_t place) const {
  return place >= 1 && place <= k_MAX_CHAIN_PLANNED_FOR ? Chain[static_cast<size_t>(place - 1)] : nullptr;
}

MergeItemChain::DefinitionRef MergeItemChain::GetNextAfter(const DefinitionRef& definition) const {
  return definition && definition->ChainPosition < ChainSize ? At(definition->ChainPosition + 1) : nullptr;
}

bool MergeItemChain::GetBeforeChainItem(const DefinitionRef& definition, DefinitionRef& before) {
  const auto chain = definition ? definition->ChainObj() : nullptr;
  before = chain ? chain->At(definition->ChainPosition - 1) : nullptr;
  return before != nullptr;
}

// An item at position 0 gets the item at position 1; -1 means no chain and finds nothing.
bool MergeItemChain::GetAfterChainItem(const DefinitionRef& definition, DefinitionRef& after) {
  const auto chain = definition ? definition->ChainObj() : nullptr;
  after = chain && definition->ChainPosition >= 0 ? chain->At(definition->ChainPosition + 1) : nullptr;
  return after != nullptr;
}

std::shared_ptr<MergeItemChain> MergeItemChain::AddToChain(const DefinitionRef& definition) {
  if (!definition->HasChain()) return nullptr;
  // Must stay a reference, so that a newly created chain is stored in the dictionary.
  std::shared_ptr<MergeItemChain>& chain = (*TotalChainsDict)[definition->ChainID()];
  if (!chain) chain = std::make_shared<MergeItemChain>();
  chain->AddDef(definition);
  return chain;
}

}  // namespace tansy

#include "game/board/items/MergeItemChain.h"

#include "base/Log.h"
#include "game/board/items/MergeItemDefinition.h"

namespace tansy {

void MergeItemChain::AddDef(const DefinitionRef& definition) {
  const int32_t place = definition->ChainPosition - 1;
  if (place < 0 || place >= k_MAX_CHAIN_PLANNED_FOR) {
    Log::Error("该物体的配表的匹配链位置设置错误（小于1或大于匹配量长度）: " + definition->ItemName() +
               ".请修改配表!");
    return;
  }
  Chain[static_cast<size_t>(place)] = definition;
  ++ChainSize;
}

std::shared_ptr<MergeItemChain> MergeItemChain::AddToChain(const DefinitionRef& definition) {
  if (!definition->HasChain()) return nullptr;
  std::shared_ptr<MergeItemChain>& chain = (*TotalChainsDict)[definition->ChainID()];
  if (!chain) chain = std::make_shared<MergeItemChain>();
  chain->AddDef(definition);
  return chain;
}

}  // namespace tansy

#include "game/economy/gifts/GiftPackagePanel.h"

#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/packs/PackGrant.h"

namespace tansy {

DERIVED_MEMBERS_OF(GiftPackagePanel, UIPanelBase, text_title, btn_Buy)

void GiftPackagePanel::RefreshData() {
  const std::vector<int32_t>& queue = GiftPackageManager::Instance().GiftIndexList;
  m_LevelIndex = queue.empty() ? -1 : queue.front();
  m_GiftDefinition = GiftPackageDefinition::Find(m_LevelIndex);
}

bool GiftPackagePanel::IsOnOffer() const {
  const std::vector<int32_t>& queue = GiftPackageManager::Instance().GiftIndexList;
  return !queue.empty() && queue.front() == m_LevelIndex;
}

void GiftPackagePanel::Grant(Vec3 from) const {
  GrantPack(m_GiftDefinition->AllRewards(), m_GiftDefinition->SaveID, from);
}

}  // namespace tansy

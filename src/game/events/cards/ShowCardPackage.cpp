#include "game/events/cards/ShowCardPackage.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "game/events/cards/CollectCardSystem.h"

namespace tansy {

COMPONENT(ShowCardPackage)
DERIVED_MEMBERS_OF(ShowCardPackage, TipBubble, t_CardNum, t_Desc, stars)

void ShowCardPackage::RefreshInfo(const std::string& packageName) {
  const auto& packages = CollectCardSystem::Instance().cardPackageDic;
  if (!packages.Has(packageName)) return;
  const CollectCardDefinition& package = *packages.At(packageName);
  t_CardNum->SetText(std::to_string(package.createCount));
  t_Desc->SetText(Texts::Get("Obj/Desc/Season_Pack"));
  // The rarities 1 to 5 are those of plain packs, 6 to 10 those of golden packs. Both are shown as 1 to 5
  // stars.
  const int lastStar = (package.rarity - 1) % 5;
  for (size_t i = 0; i < stars.size(); ++i) stars[i]->SetActive(lastStar >= static_cast<int>(i));
  FixBackgroundPos();
}

}  // namespace tansy

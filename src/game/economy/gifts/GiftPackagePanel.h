#pragma once

#include <memory>

#include "engine/ui/Text.h"
#include "game/economy/packs/OfferPanel.h"

namespace tansy {

struct GiftPackageDefinition;

/// The base of the panels that show the gift pack on offer.
class GiftPackagePanel : public OfferPanel {
 public:
  Ref<Text> text_title;
  Ref<Button> btn_Buy;
  /// Id of the shown pack; -1 if no pack is on offer.
  int32_t m_LevelIndex = -1;
  /// Definition of the shown pack; nullptr if no pack is on offer.
  std::shared_ptr<const GiftPackageDefinition> m_GiftDefinition;

  HAS_MEMBERS(GiftPackagePanel)

 protected:
  void RefreshData();
  /// Returns whether the shown pack is still on offer. Its time may have ended since the panel was opened.
  bool IsOnOffer() const;
  /// Gives all rewards of the pack to the player. Their icons fly from `from`.
  void Grant(Vec3 from) const;
};

}  // namespace tansy

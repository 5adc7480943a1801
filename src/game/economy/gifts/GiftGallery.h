#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// For developers: opens the gift packs and offers in the gallery scene. Each button makes one of them
/// available and opens its panel.
class GiftGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy

#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// For developers: opens the panels of the remotely configured offers in the gallery scene. Each button has
/// the name of a panel, and opens it with sample contents.
class OfferGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy

#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Opens the live offers in the gallery scene. Each button is named after a panel, and opens it with sample
/// contents.
class OfferGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy

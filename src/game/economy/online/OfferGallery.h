#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Stands in the scene where one looks at the offers that come from afar. Its buttons, named after
/// the panels, open them with something to show.
class OfferGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy

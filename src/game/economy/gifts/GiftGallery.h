#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Stands in the scene where one looks at the offers: each of its buttons puts one on offer and opens
/// its panel.
class GiftGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy

#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A scene component for checking how the marks on items look. Shows an item in each state that it can have
/// on the board. The first child of the component's object is the template for the places where the items are
/// shown.
class ItemGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy

#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

/// A button beside a decoration that previews it in the town.
class PreviewDressUp : public Component {
 public:
  std::string itemName;

  void RefreshPrefabName(const std::string& prefabName) { itemName = prefabName; }
  void Preview() { ShowInTown(itemName); }
  /// Hides the panels that cover the town, and previews the decoration there. Does nothing if the item is not
  /// a decoration.
  static void ShowInTown(const std::string& itemName);

  void OnBegin() override;

  HAS_MEMBERS(PreviewDressUp)
};

}  // namespace tansy

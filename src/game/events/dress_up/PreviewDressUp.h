#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

/// On a button beside a decoration: leads to the town and shows it in its place there.
class PreviewDressUp : public Component {
 public:
  std::string itemName;

  void RefreshPrefabName(const std::string& prefabName) { itemName = prefabName; }
  void Preview() { ShowInTown(itemName); }
  /// Whatever covers the town hides. Nothing happens for what is no decoration.
  static void ShowInTown(const std::string& itemName);

  void OnBegin() override;

  HAS_MEMBERS(PreviewDressUp)
};

}  // namespace tansy

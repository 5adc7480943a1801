#pragma once

#include <string>

#include "engine/core/Component.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A bookmark of the collection book that opens the page of one kind of items.
class UI_BookToggle_Item : public Component {
 public:
  Ref<Node> icon;
  /// Shown if a chain on the bookmark's page has a present to open.
  Ref<SceneObject> redPoint;

  /// Shows the icon for a kind of items. Does nothing if the kind is unknown.
  void Info(const std::string& type);
  /// Whether the book has a bookmark for a kind of items. `type` is a value from the column `BookType` of the
  /// table "MergeObjectConfig".
  static bool IsPage(const std::string& type);
  void SetRedPoint(bool active) { redPoint->SetActive(active); }

  HAS_MEMBERS(UI_BookToggle_Item)

 private:
  IconSlot shown_;
};

}  // namespace tansy

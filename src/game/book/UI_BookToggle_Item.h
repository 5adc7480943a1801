#pragma once

#include <string>

#include "engine/core/Component.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A bookmark of the collection book: leads to the page of one kind of things.
class UI_BookToggle_Item : public Component {
 public:
  Ref<Node> icon;
  /// A present waits on its page.
  Ref<SceneObject> redPoint;

  /// One without an icon for a kind that nobody knows.
  void Info(const std::string& type);
  void SetRedPoint(bool active) { redPoint->SetActive(active); }

  HAS_MEMBERS(UI_BookToggle_Item)

 private:
  IconSlot shown_;
};

}  // namespace tansy

#pragma once

#include <string>

#include "engine/core/SceneObject.h"

namespace tansy {

class ShowItemInfo;

/// A slot on an order card, which shows an item that the order needs.
class UI_TaskItem_Item : public Component {
 public:
  /// Backgrounds of the slot: `bg1` if the player lacks the item, `bg2` if they have it, `bg3` if they have
  /// all items of the order.
  Ref<SceneObject> bg1, bg2, bg3;
  /// Shown if the player has the item.
  Ref<SceneObject> tick;
  Ref<Node> itemParent;
  /// The button that opens the details of the needed item.
  Ref<ShowItemInfo> showItemInfo;

  Ref<SceneObject> lastPrefab;
  std::string lastPrefabName;

  void SetInfo(const std::string& templateName);
  enum Type { Missing, There, Complete };
  void RefreshBg(int type);

  HAS_MEMBERS(UI_TaskItem_Item)
};

}  // namespace tansy

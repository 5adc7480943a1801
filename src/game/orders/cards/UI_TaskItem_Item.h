#pragma once

#include <string>

#include "engine/core/SceneObject.h"

namespace tansy {

class ShowItemInfo;

/// The slot of a needed item on an order card.
class UI_TaskItem_Item : public Component {
 public:
  /// Backgrounds of the slot: `bg1` if the item is missing, `bg2` if it is there, `bg3` if the whole order is
  /// complete.
  Ref<SceneObject> bg1, bg2, bg3;
  /// Shown if the item is there.
  Ref<SceneObject> tick;
  Ref<Node> itemParent;
  /// Opens the details of the item.
  Ref<ShowItemInfo> showItemInfo;

  Ref<SceneObject> lastPrefab;
  std::string lastPrefabName;

  void SetInfo(const std::string& templateName);
  enum Type { Missing, There, Complete };
  void RefreshBg(int type);

  HAS_MEMBERS(UI_TaskItem_Item)
};

}  // namespace tansy

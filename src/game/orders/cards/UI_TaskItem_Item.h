#pragma once

#include <string>

#include "engine/core/SceneObject.h"

namespace tansy {

class ShowItemInfo;

/// The place of one wanted thing on an order card.
class UI_TaskItem_Item : public Component {
 public:
  /// Behind a thing that is missing, one that is there, and one of an order that is complete.
  Ref<SceneObject> bg1, bg2, bg3;
  /// On a thing that is there.
  Ref<SceneObject> tick;
  Ref<Node> itemParent;
  /// Tells all about the thing.
  Ref<ShowItemInfo> showItemInfo;

  Ref<SceneObject> lastPrefab;
  std::string lastPrefabName;

  void SetInfo(const std::string& templateName);
  enum Type { Missing, There, Complete };
  void RefreshBg(int type);

  HAS_MEMBERS(UI_TaskItem_Item)
};

}  // namespace tansy

#pragma once

#include <memory>
#include <string>

#include "engine/core/SceneObject.h"
#include "engine/ui/Text.h"

namespace tansy {

class MergeItemData;

/// A cell for a dish that an item on the board wants to eat: the dish's picture, and how many of it the item
/// has already eaten.
class SwallowItem : public Component {
 public:
  Ref<Node> _itemTrans;
  Ref<Text> _itemCout;
  Ref<SceneObject> _itemComplete;
  std::shared_ptr<const MergeItemData> ItemData;

  void InitWithData(const std::shared_ptr<const MergeItemData>& data, const std::string& name);
  void InitUI();
  void OnBegin() override;

  HAS_MEMBERS(SwallowItem)

 private:
  bool hasStart = false;
  std::string _prefabName;
  Ref<SceneObject> _itemObj;
};

}  // namespace tansy

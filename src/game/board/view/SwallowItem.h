#pragma once

#include <memory>
#include <string>

#include "engine/core/SceneObject.h"
#include "engine/ui/Text.h"

namespace tansy {

class MergeItemData;

/// A dish that an item on the board wants to eat: its picture, and how many were eaten. Created from its
/// template by the lists that contain it.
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

#pragma once

#include <functional>
#include <string>

#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Button;
class MergeItemDefinition;
class Text;

/// A cell in the tips about items: a member of a chain, or something that an item gives.
class UI_ShowTip_Item : public Component {
 public:
  Ref<Node> m_ItemRoot;
  Ref<SceneObject> m_ArrowGO;
  /// Replaces the picture if the player hasn't found the item yet.
  Ref<SceneObject> m_UnDiscoveredTag;
  Ref<Text> m_Index;
  Ref<SceneObject> m_SelectBox;
  Ref<SceneObject> m_selectArrow;
  Ref<SceneObject> Bg_Chain;
  Ref<SceneObject> Bg_Contain;
  Ref<SceneObject> Bg_nextLv;
  Ref<SceneObject> Obj_Lock;
  Ref<Button> btn_nextLv;
  IconSlot SaveContainPrefab;
  /// Called with the position of the tapped button.
  std::function<void(Vec3)> showNextLvTipEvent;
  IconSlot SaveChainPrefab;

  /// Shows a member of a chain. `index` starts at 0.
  void RefreshChain(const MergeItemDefinition& definition, int index, bool showSelect);
  void RefreshContaner(const std::string& prefabName, bool isLock);
  /// Marks the output as one that only the next item of the chain gives. `callback` is called when the player
  /// taps the mark.
  void IsNextLvProduction(std::function<void(Vec3)> callback);
  /// Shows the arrow to the next item, except for the last item of a chain.
  void SetupItemPosition(int id, int itemCount);

  void OnCreate() override;

  HAS_MEMBERS(UI_ShowTip_Item)

 private:
  void ShowBackground(const Ref<SceneObject>& shown) const;
};

}  // namespace tansy

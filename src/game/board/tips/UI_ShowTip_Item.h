#pragma once

#include <functional>
#include <string>

#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Button;
class MergeItemDefinition;
class Text;

/// A cell of the tips about items: a member of a chain, or something that an item gives.
class UI_ShowTip_Item : public Component {
 public:
  Ref<Node> m_ItemRoot;
  Ref<SceneObject> m_ArrowGO;
  /// In place of the picture of an item that the player has not met.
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
  /// Gets the place of the button that was tapped.
  std::function<void(Vec3)> showNextLvTipEvent;
  IconSlot SaveChainPrefab;

  /// A member of a chain, at its place from 0.
  void RefreshChain(const MergeItemDefinition& definition, int index, bool showSelect);
  void RefreshContaner(const std::string& prefabName, bool isLock);
  /// Marks what only the next level gives.
  void IsNextLvProduction(std::function<void(Vec3)> callback);
  /// The last of a chain leads nowhere.
  void SetupItemPosition(int id, int itemCount);

  void OnCreate() override;

  HAS_MEMBERS(UI_ShowTip_Item)

 private:
  void ShowBackground(const Ref<SceneObject>& shown) const;
};

}  // namespace tansy

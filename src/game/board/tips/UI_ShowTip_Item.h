#pragma once

#include <functional>
#include <string>

#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class Button;
class MergeItemDefinition;
class Text;

/// A cell in the panels about items. Shows an item of a chain, or something that an item gives.
class UI_ShowTip_Item : public Component {
 public:
  Ref<Node> m_ItemRoot;
  Ref<SceneObject> m_ArrowGO;
  /// Shown in place of the item's picture if the player hasn't found the item yet.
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
  /// Called when the player taps the mark set by `IsNextLvProduction`. The argument is the position of the
  /// mark.
  std::function<void(Vec3)> showNextLvTipEvent;
  IconSlot SaveChainPrefab;

  /// Shows an item of a chain. `index` is its position in the chain, from 0. If `showSelect` is true, marks
  /// the item as the one that the panel describes.
  void RefreshChain(const MergeItemDefinition& definition, int index, bool showSelect);
  /// Shows something that an item gives. If `isLock` is true, adds a lock to it.
  void RefreshContaner(const std::string& prefabName, bool isLock);
  /// Adds a mark which says that only the next item of the chain gives this item. `callback` is called when
  /// the player taps the mark, with the mark's position.
  void IsNextLvProduction(std::function<void(Vec3)> callback);
  /// Shows an arrow to the next cell, unless this is the last item of the chain. `id` is the item's position
  /// in the chain, from 0.
  void SetupItemPosition(int id, int itemCount);

  void OnCreate() override;

  HAS_MEMBERS(UI_ShowTip_Item)

 private:
  void ShowBackground(const Ref<SceneObject>& shown) const;
};

}  // namespace tansy

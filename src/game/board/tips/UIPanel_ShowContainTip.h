#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/shell/panels/UIPanelBase.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class MergeItemDefinition;
class Text;

/// A panel that lists the items that a generator can give. Opened by panels that offer gifts.
class UIPanel_ShowContainTip : public UIPanelBase {
 public:
  Ref<Button> btn_Close;
  Ref<Text> lbl_Title;
  Ref<Text> m_LblDiscribe;
  Ref<Node> m_ContainRoot;
  Ref<Node> m_SpawnItemBG;

  std::string m_PrefabName;
  std::shared_ptr<const MergeItemDefinition> itemDefinition;
  /// Position of the first item in the list.
  Vec2 spawnPosition{-305, 180};
  /// Distance from one item to the next, both horizontally and vertically.
  int32_t Offset = 200;
  IconSlot SaveContainSceneObject;
  std::vector<Ref<SceneObject>> ItemsInContainList;

  void OnCreate() override { uiType = UIType::Tip; }
  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;

  HAS_MEMBERS(UIPanel_ShowContainTip)

 private:
  void ShowContent();
};

}  // namespace tansy

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/board/items/MergeItemTypes.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class HorizontalLayout;
class MergeItemChain;
class MergeItemData;
class MergeItemDefinition;
class ScrollView;
class Text;
class UI_ShowTip_Item;
class VerticalLayout;

/// All about an item: its chain, what it gives, where it comes from. Which of these it tells is
/// the item's layout. The info buttons open it.
class UIPanel_ShowTip : public UIPanelBase {
 public:
  static constexpr float ScrollViewMaxH = 925;
  /// Kept free for a section below the scrolling body.
  static constexpr float BottomH = 185;

  Ref<Button> btn_Close;
  Ref<Text> lbl_Title;
  Ref<Node> trans_Icon;
  Ref<Text> t_Name;
  Ref<ScrollView> m_ScrollView;
  Ref<VerticalLayout> m_content;
  Ref<Rect> trans_SelfChain;
  Ref<SceneObject> m_ChainRoot;
  /// What it wants to eat, and what it has had of that.
  Ref<Rect> trans_Recipe;
  Ref<Rect> trans_Production;
  Ref<Text> t_production;
  Ref<Node> m_ContainRoot;
  /// Says of an output that only the next level gives it.
  Ref<SceneObject> go_NextLvTips;
  Ref<Node> trans_nextLvArrow;
  Ref<Node> trans_Access;
  Ref<Text> t_AccessTitle;
  Ref<Text> t_AccessDesc;
  Ref<Node> trans_From;
  Ref<Text> t_FromDesc;
  Ref<HorizontalLayout> m_SpawnBgGrid;
  Ref<Rect> trans_ShopView;
  Ref<Button> btn_shopView;
  Ref<Text> t_Tips;

  std::string prefabName;
  MergeItemWindowType m_type = MergeItemWindowType::none;
  std::shared_ptr<const MergeItemChain> itemChain;
  std::shared_ptr<const MergeItemDefinition> itemDefinition;
  /// Only in a tip about something on the board.
  std::shared_ptr<const MergeItemData> item;
  IconSlot m_icon;
  /// What the sections of the body take together.
  float scrollH = 0;
  bool hasBottom = false;
  std::vector<Ref<UI_ShowTip_Item>> allCollectionItemList;
  std::vector<Ref<SceneObject>> dishes;
  std::vector<Ref<SceneObject>> ItemsInContainList;
  std::vector<Ref<SceneObject>> containBgList;

  void OnCreate() override { uiType = UIType::Tip; }
  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine ShowTween() override;
  Routine OnHideUI() override;

  HAS_MEMBERS(UIPanel_ShowTip)

 private:
  void ShowTitles();
  void ShowSections();
  void ShowChain();
  void ShowRecipe();
  void ShowProduction();
  void ShowOrigins();
  void ShowAccess();
  void ShowShopLink();
  /// Shows a section of the body with room for so many cells.
  void MakeRoom(const Ref<Rect>& section, int cells);
  Ref<UI_ShowTip_Item> AddOutput(const std::string& name);
  void ToggleNextLevelTip(Vec3 position);
  float MostHeight() const { return ScrollViewMaxH - (hasBottom ? BottomH : 0); }
  void ScrollToTop();
};

}  // namespace tansy

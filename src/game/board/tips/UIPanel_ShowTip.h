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

/// A panel with the details of an item: what it merges into (its chain), what it gives and where it comes
/// from. The item's `MergeItemWindowType` decides which of these sections are shown. Opened by info buttons.
class UIPanel_ShowTip : public UIPanelBase {
 public:
  static constexpr float ScrollViewMaxH = 925;
  /// Height that is kept free for the section below the scrolling part of the panel.
  static constexpr float BottomH = 185;

  Ref<Button> btn_Close;
  Ref<Text> lbl_Title;
  Ref<Node> trans_Icon;
  Ref<Text> t_Name;
  Ref<ScrollView> m_ScrollView;
  Ref<VerticalLayout> m_content;
  Ref<Rect> trans_SelfChain;
  Ref<SceneObject> m_ChainRoot;
  /// The section that shows what the item wants to eat and how much of it the item has already eaten.
  Ref<Rect> trans_Recipe;
  Ref<Rect> trans_Production;
  Ref<Text> t_production;
  Ref<Node> m_ContainRoot;
  /// A speech bubble which explains that only the next item of the chain gives a certain output. Opens when
  /// the player taps the mark on this output.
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
  /// The item on the board that the panel describes; nullptr if the panel describes a kind of item, not a
  /// certain one.
  std::shared_ptr<const MergeItemData> item;
  IconSlot m_icon;
  /// Total height of all sections in the scrolling part of the panel.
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
  /// Shows a section in the scrolling part of the panel, and makes it high enough for `cells` items.
  void MakeRoom(const Ref<Rect>& section, int cells);
  Ref<UI_ShowTip_Item> AddOutput(const std::string& name);
  void ToggleNextLevelTip(Vec3 position);
  float MostHeight() const { return ScrollViewMaxH - (hasBottom ? BottomH : 0); }
  void ScrollToTop();
};

}  // namespace tansy

#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class GridLayout;
class ItemBg_Storage;
class Item_SpecialStorage;
class Item_Storage;
class MergeItemData;
class ScrollView;
class Text;
class Toggle;

/// The panel of the board's three bags, a page for each: the storage, the containers and the
/// tools. A tap on an item sends it back to the board.
class UIPanel_Store : public UIPanelBase {
 public:
  static constexpr float AreaBaseHeight = 210;
  static constexpr float AreaMaxHeight = 1000;

  Ref<Rect> trans_ShowArea;
  Ref<Toggle> toggle_p1;
  Ref<Toggle> toggle_p2;
  Ref<Toggle> toggle_p3;
  Ref<Node> trans_p1;
  Ref<ScrollView> scrollRect_normal;
  /// The slots that come with the gold pass.
  Ref<Node> BPRewardBg;
  std::vector<Ref<Node>> bpItemGrids;
  Ref<GridLayout> ItemBgGrid;
  Ref<Node> ItemGrid;
  Ref<SceneObject> bpGridActiveRoot;
  Ref<Text> t_LeftTime;
  Ref<Button> btn_BpLockRoot;
  Ref<Button> btn_Close;
  Ref<Rect> trans_p2;
  Ref<Node> trans_container;
  Ref<Rect> trans_p3;
  Ref<Node> trans_tools;

  std::vector<Ref<ItemBg_Storage>> gridBgList;
  /// Sells the next slot.
  Ref<ItemBg_Storage> buyGrid;
  /// 1 is the storage, 2 are the containers and 3 the tools.
  int32_t curPage = 1;
  /// The cells of the storage page.
  std::vector<Ref<Item_Storage>> storeItemList;
  /// Where the first item lies, and how far it is to the next.
  int32_t startX = -345, startY = -96;
  int32_t GridWidth = 180, GridHeight = 180;
  /// In a row.
  int32_t num = 5;
  std::vector<Ref<Item_SpecialStorage>> containerItemList;
  std::vector<Ref<Item_SpecialStorage>> toolsItemList;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void OnLateFrame() override;

  bool TrySetItemToMap(const std::shared_ptr<MergeItemData>& item);
  /// The first item of the template in the container bag, else in the tool bag.
  bool TrySetSpecialItemToMap(const std::string& templateName);
  void UnlockNewGrid();
  void InitItemPos();
  void RefreshAreaHeightByStore();

  HAS_MEMBERS(UIPanel_Store)

 private:
  enum class Entrance { Still, PopIn };
  /// What a cell of the containers or tools stands for.
  struct Place {
    std::string templateName;
    int32_t unlockLevel = 0;
  };

  void ShowPage(int32_t page);
  void InitGridBg(Entrance entrance);
  Ref<ItemBg_Storage> AddBackground();
  static Routine PopIn(std::vector<Ref<SceneObject>> backgrounds);
  void InitItem();
  void OnBagsChanged() { areBagsOld_ = true; }
  void FillPlaces(std::vector<Ref<Item_SpecialStorage>>& cells, const Ref<Node>& parent,
                  const std::vector<Place>& places, bool areTools);
  /// Every second. At the end of the pass month its slots close, and the panel with them.
  void RefreshLeftTime();

  /// The cells show what was in the bags before.
  bool areBagsOld_ = false;
  /// The golden places go with the month that the panel was opened in.
  DateTime passEnd_;
};

}  // namespace tansy

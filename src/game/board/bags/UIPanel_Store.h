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

/// The panel of the board's three bags, with a page for each: storage, containers and tools. A tap on an item
/// moves it to the board.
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
  /// The background with the button that buys the next slot.
  Ref<ItemBg_Storage> buyGrid;
  /// 1 for the storage, 2 for the containers, 3 for the tools.
  int32_t curPage = 1;
  /// The cells of the storage page.
  std::vector<Ref<Item_Storage>> storeItemList;
  /// Position of the first item.
  int32_t startX = -345, startY = -96;
  /// Distances from one item to the next column and to the next row.
  int32_t GridWidth = 180, GridHeight = 180;
  /// Number of slots in a row.
  int32_t num = 5;
  std::vector<Ref<Item_SpecialStorage>> containerItemList;
  std::vector<Ref<Item_SpecialStorage>> toolsItemList;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void OnLateFrame() override;

  bool TrySetItemToMap(const std::shared_ptr<MergeItemData>& item);
  /// Moves the first item of the template to the board. Searches the container bag, then the tool bag.
  bool TrySetSpecialItemToMap(const std::string& templateName);
  void UnlockNewGrid();
  void InitItemPos();
  void RefreshAreaHeightByStore();

  HAS_MEMBERS(UIPanel_Store)

 private:
  enum class Entrance { Still, PopIn };
  /// A slot that is reserved for one container or tool.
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
  /// Called every second. Closes the panel when the pass month ends, since the slots of the pass close, too.
  void RefreshLeftTime();

  /// Whether the bags have changed since the cells were filled.
  bool areBagsOld_ = false;
  /// The end of the pass month in which the panel was opened; `DateTime::Max` if no pass is running.
  DateTime passEnd_;
};

}  // namespace tansy

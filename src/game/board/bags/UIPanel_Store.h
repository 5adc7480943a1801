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

/// The panel of the player's three bags: the storage bag, the container bag for generators, and the tool bag.
/// Each has its own page. A tap on an item moves it to the board.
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
  /// Parent of the slots that come with the gold pass, the higher paid tier of the battle pass.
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
  /// The cell after the last slot, with the button that buys another slot.
  Ref<ItemBg_Storage> buyGrid;
  /// The visible page: 1 for the storage bag, 2 for the container bag, 3 for the tool bag.
  int32_t curPage = 1;
  /// The cells of the items on the storage page.
  std::vector<Ref<Item_Storage>> storeItemList;
  /// Position of the first item on the storage page.
  int32_t startX = -345, startY = -96;
  /// Distance between the centres of two neighbouring items on the storage page.
  int32_t GridWidth = 180, GridHeight = 180;
  /// Number of slots in each row of the storage page.
  int32_t num = 5;
  std::vector<Ref<Item_SpecialStorage>> containerItemList;
  std::vector<Ref<Item_SpecialStorage>> toolsItemList;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void OnLateFrame() override;

  bool TrySetItemToMap(const std::shared_ptr<MergeItemData>& item);
  /// Moves an item with this template name from the container bag or the tool bag to the board. Returns false
  /// if there is none or the board is full.
  bool TrySetSpecialItemToMap(const std::string& templateName);
  void UnlockNewGrid();
  void InitItemPos();
  void RefreshAreaHeightByStore();

  HAS_MEMBERS(UIPanel_Store)

 private:
  enum class Entrance { Still, PopIn };
  /// A cell that is reserved for one kind of generator or tool, and the player level at which it unlocks.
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
  /// Called every second. Shows the time until the current battle pass ends. Closes the panel when it ends,
  /// since players with the gold pass then lose the slots that come with it.
  void RefreshLeftTime();

  /// Whether the contents of the bags have changed since the panel last updated its cells.
  bool areBagsOld_ = false;
  /// When the current battle pass ends, read when the panel opens. `DateTime::Max` if no battle pass is
  /// running.
  DateTime passEnd_;
};

}  // namespace tansy

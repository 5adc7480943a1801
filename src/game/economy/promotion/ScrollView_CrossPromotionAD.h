#pragma once

#include <vector>

#include "engine/ui/controls/Carousel.h"
#include "game/economy/promotion/Cell_CrossPromotionAD.h"

namespace tansy {

/// A carousel with pictures of other games by the same studio. A tap on the picture in the middle opens the
/// game's page in the app store.
class ScrollView_CrossPromotionAD : public Component, public RecyclingSource {
 public:
  Ref<Carousel> scroller;
  Ref<Cell_CrossPromotionAD> cellPrefab;
  Ref<UI_CrossPromotionAD_Tab> tabPrefab;
  Ref<Node> tabGroup;

  void UpdateData(std::vector<ItemData_CrossPromotionAD> entries);
  /// Scrolls to the game with this index and highlights its dot.
  void SelectCell(int index);
  /// Highlights the game's dot without scrolling. Called when the player has scrolled to the game.
  void UpdateSelection(int index);
  /// Called when the player taps a picture. Opens the game's page in the app store if the picture is in the
  /// middle.
  void ClickSelectCell(int index);

  void OnCreate() override;
  int GetNumberOfCells(RecyclingView& /*view*/) override { return static_cast<int>(entries_.size()); }
  Ref<RecyclingCell> GetCellView(RecyclingView& view, int dataIndex, int cellIndex) override;

  HAS_MEMBERS(ScrollView_CrossPromotionAD)

 private:
  void UpdateTabs();

  std::vector<ItemData_CrossPromotionAD> entries_;
  Context_CrossPromotionAD context_;
};

}  // namespace tansy

#pragma once

#include <vector>

#include "engine/ui/controls/RecyclingList.h"
#include "sdk/online/promotion/CrossPromotionInfo.h"

namespace tansy {

class BottomFlickSnap;
class PloverUI_ResumePromotion_BottomItemRoot;
class Text;

/// The data of a slide in `BottomScroll`: the app that the slide promotes.
struct BottomScrollItem {
  AppInfo appInfo;
};

/// The slides of the promoted apps, arranged in a circle. Moves to the next slide automatically every few
/// seconds, unless the player has just moved the slides. Unused by this game.
class BottomScroll : public Component, public RecyclingSource {
 public:
  Ref<RecyclingList> _scroller;
  Ref<BottomFlickSnap> flickSnap;
  /// The template from which the cells are created. Each cell shows a slide.
  Ref<PloverUI_ResumePromotion_BottomItemRoot> cellViewTemplate;
  /// The text that shows the name of the visible app.
  Ref<Text> txt_Title;

  void OnBegin() override;
  void SetData(std::vector<BottomScrollItem> items);

  int GetNumberOfCells(RecyclingView& view) override;
  float GetCellViewSize(RecyclingView& view, int dataIndex) override;
  Ref<RecyclingCell> GetCellView(RecyclingView& view, int dataIndex, int cellIndex) override;

  HAS_MEMBERS(BottomScroll)

 private:
  Routine AdvanceByItself();
  void ShowTitle();

  std::vector<BottomScrollItem> _data;
  /// When the slides last stopped moving, in seconds of game time.
  double _scrollTime = 0;
  RoutineHandle advanceRoutine_;
};

}  // namespace tansy

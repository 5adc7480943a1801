#pragma once

#include <vector>

#include "engine/ui/controls/RecyclingList.h"
#include "sdk/online/promotion/CrossPromotionInfo.h"

namespace tansy {

class BottomFlickSnap;
class PloverUI_ResumePromotion_BottomItemRoot;
class Text;

/// What a slide shows.
struct BottomScrollItem {
  AppInfo appInfo;
};

/// The slides of the promoted apps, which go round in a circle. Every few seconds the next one comes, unless
/// the player has just moved them.
class BottomScroll : public Component, public RecyclingSource {
 public:
  Ref<RecyclingList> _scroller;
  Ref<BottomFlickSnap> flickSnap;
  /// The cells are copies of it.
  Ref<PloverUI_ResumePromotion_BottomItemRoot> cellViewTemplate;
  /// The name of the app that is seen.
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
  /// When the slides last came to rest.
  double _scrollTime = 0;
  RoutineHandle advancing_;
};

}  // namespace tansy

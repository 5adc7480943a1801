#pragma once

#include <string>

#include "base/OrderedMap.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class CanvasGroup;
class PageView;
class UI_CollectCardPage;

/// The album, opened at one of its groups. A swipe or the arrows turn its pages.
class UIPanel_CollectCard : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_ShowTip;
  /// The pages lie in it.
  Ref<Node> trans_Pages;
  Ref<Button> btn_Left, btn_Right;
  Ref<PageView> pageView;
  /// By the names of their groups.
  OrderedMap<std::string, Ref<UI_CollectCardPage>> pageDic;
  float canvasWidth = 0;
  int32_t curPageIndex = -1;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnFrame() override;
  void InitPanel();
  void RefreshPanel(const std::string& groupName);
  void TweenPageClick(bool tweenRight);
  void OnPageChange(int32_t pageIndex);
  /// Fills the page that shows and its neighbours.
  void RefreshPageWhenTweenToIt();
  /// The same, and empties the others.
  void CreatCardAndDestroy();
  /// Empty when no page shows.
  std::string CurShowGroupName() const;

  HAS_MEMBERS(UIPanel_CollectCard)

 private:
  Routine OpenAt(int32_t page);
  void RefreshArrows();
  bool IsNearby(size_t page) const;

  /// They belong to the page that lies still, and fade while one slides past.
  Ref<CanvasGroup> buttons_;
};

}  // namespace tansy

#pragma once

#include <string>

#include "base/OrderedMap.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class CanvasGroup;
class PageView;
class UI_CollectCardPage;

/// The pages of the album, opened at a group. The player turns them with a swipe or the arrows.
class UIPanel_CollectCard : public UIPanelBase {
 public:
  Ref<Button> btn_Close, btn_ShowTip;
  /// The parent of the pages.
  Ref<Node> trans_Pages;
  Ref<Button> btn_Left, btn_Right;
  Ref<PageView> pageView;
  /// The pages, by the name of their group.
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
  /// Fills the current page and its neighbours.
  void RefreshPageWhenTweenToIt();
  /// Fills the current page and its neighbours, and destroys the cards of all other pages.
  void CreatCardAndDestroy();
  /// Returns the name of the current page's group; empty if there is no current page.
  std::string CurShowGroupName() const;

  HAS_MEMBERS(UIPanel_CollectCard)

 private:
  Routine OpenAt(int32_t page);
  void RefreshArrows();
  bool IsNearby(size_t page) const;

  /// The buttons over the pages, which fade out while the pages move.
  Ref<CanvasGroup> buttons_;
};

}  // namespace tansy

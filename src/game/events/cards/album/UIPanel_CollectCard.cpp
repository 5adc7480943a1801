/*
 * Makes one page for each card group when the panel is set up, and on each showing opens the page
 * of the requested group. The page view reports its current page to `OnPageChange`, which stores
 * the index, updates the arrows, destroys the cards of distant pages and fills the near ones.
 * Arrow taps only ask the view to move, so they reach the same path through its report. An index
 * of the page view is also used as an index into `pageDic`, so both must keep the same order.
 */
#include "game/events/cards/album/UIPanel_CollectCard.h"

#include <cstdlib>

#include "engine/ui/Canvas.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/UIPanel_CollectCardData.h"
#include "game/events/cards/album/PageView.h"
#include "game/events/cards/album/UI_CollectCardPage.h"
#include "game/widgets/cells/MakeCell.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(UIPanel_CollectCard)
DERIVED_MEMBERS_OF(UIPanel_CollectCard, UIPanelBase, btn_Close, btn_ShowTip, trans_Pages, btn_Left, btn_Right,
                   pageView, buttons_)

void UIPanel_CollectCard::OnInitUI() {
  UIPanelBase::OnInitUI();
  InitPanel();
}

void UIPanel_CollectCard::InitPanel() {
  btn_Close->Clicked.Add(this, [] {
    EventManager::ExecuteEvent(CollectCardSystem::Event_HideUI, CollectCardSystem::UIPanel_CollectCard);
  });
  btn_ShowTip->Clicked.Add(this, [] { EventManager::ExecuteEvent(CollectCardSystem::Event_OpenGuidePanel); });
  btn_Left->Clicked.Add(this, [this] { TweenPageClick(false); });
  btn_Right->Clicked.Add(this, [this] { TweenPageClick(true); });
  std::vector<Ref<Rect>> pages;
  // A group whose cell can't be made is left out of both `pageDic` and `pages`, so their indexes
  // still match.
  for (const auto& [name, group] : CollectCardSystem::Instance().cardGroupDic)
    if (const auto page = MakeCell<UI_CollectCardPage>(trans_Pages)) {
      pageDic.Set(name, page);
      pages.push_back(page->GetRect());
    }
  pageView->PlacePages(pages);
  pageView->OnPageChanged.Add(this, &UIPanel_CollectCard::OnPageChange);
}

Routine UIPanel_CollectCard::OnShowUI() {
  if (const auto request = RequestAs<UIPanel_CollectCardData>()) RefreshPanel(request->groupName);
  co_await UIPanelBase::OnShowUI();
}

// The alpha falls four times as fast as the distance grows: it is 1 at distance 0, 0.6 at 0.1, and
// reaches 0 at 0.25.
void UIPanel_CollectCard::OnFrame() { buttons_->SetAlpha(1 - 4 * pageView->DistanceToPage()); }

void UIPanel_CollectCard::RefreshPanel(const std::string& groupName) {
  // `asked` stays 0 if no page has the name, so an unknown group opens the first page.
  int32_t page = 0, asked = 0;
  for (const auto& [name, unused] : pageDic) {
    if (name == groupName) asked = page;
    ++page;
  }
  Start(OpenAt(asked));
}

Routine UIPanel_CollectCard::OpenAt(int32_t page) {
  canvasWidth = pageView->GetRect()->Size().x;
  pageView->InitPageView(canvasWidth, -1);
  // The view may not count its pages at once, so the jump waits until there is a page to go to.
  co_await Until([this] { return pageView->GetPageCount() > 0; });
  pageView->pageTo(page);
}

void UIPanel_CollectCard::TweenPageClick(bool tweenRight) {
  const int32_t next = curPageIndex + (tweenRight ? 1 : -1);
  // There may be no next page: the player can tap an arrow with a second finger just before the arrow is
  // hidden.
  if (next >= 0 && next < pageView->GetPageCount()) pageView->pageTo(next);
}

void UIPanel_CollectCard::OnPageChange(int32_t pageIndex) {
  // Must come first, because the arrows, `IsNearby` and `CurShowGroupName` all read the index.
  curPageIndex = pageIndex;
  RefreshArrows();
  CreatCardAndDestroy();
}

void UIPanel_CollectCard::RefreshArrows() {
  btn_Left->Object().SetActive(curPageIndex > 0);
  btn_Right->Object().SetActive(curPageIndex + 1 < pageView->GetPageCount());
}

bool UIPanel_CollectCard::IsNearby(size_t page) const {
  // The cast keeps the subtraction signed: page 0 seen from page 1 gives -1, thus a distance of 1,
  // where unsigned numbers would wrap around.
  return std::abs(static_cast<int32_t>(page) - curPageIndex) <= 1;
}

void UIPanel_CollectCard::CreatCardAndDestroy() {
  for (size_t i = 0; i < pageDic.Count(); ++i)
    if (!IsNearby(i)) pageDic.EntryAt(i).second->DestroyCard();
  RefreshPageWhenTweenToIt();
}

void UIPanel_CollectCard::RefreshPageWhenTweenToIt() {
  for (size_t i = 0; i < pageDic.Count(); ++i) {
    if (!IsNearby(i)) continue;
    const auto& [name, page] = pageDic.EntryAt(i);
    const CardGroupData& group = CollectCardSystem::Instance().cardGroupDic.At(name);
    // Makes cards only if the page has none, so a neighbour that was filled earlier keeps its
    // cells and is just refreshed below.
    page->InitPage(group, group.cardList, this);
    page->RefreshPage();
  }
}

std::string UIPanel_CollectCard::CurShowGroupName() const {
  // An index of -1 becomes a huge unsigned number, so the one comparison below rejects it as well
  // as an index past the end.
  const auto page = static_cast<size_t>(curPageIndex);
  return page < pageDic.Count() ? pageDic.EntryAt(page).first : "";
}

}  // namespace tansy

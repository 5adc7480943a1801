/*
 * Runs a guide of several pages, in which page buttons, swipes and the dots all meet in
 * `TweenPage`. The page view is set up once, while each showing returns to the first page, starts
 * the entrance animation and sets the texts again. `TweenPage` both asks the view to move and is
 * called by the view when its page changes. It therefore compares the index with the view's own,
 * so that a report of the page already reached doesn't start another move.
 */
#include "game/events/cards/album/UIPanel_CollectCardGuide.h"

#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/album/PageView.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(UIPanel_CollectCardGuide)
DERIVED_MEMBERS_OF(UIPanel_CollectCardGuide, UIPanelBase, btn_Close, pageView, scrollRect, pages, animObjects,
                   btn_ChangePages, lightDots, t_Tip1_Title, t_Tip1_Desc1, t_Tip1_Desc2, t_Tip1_Desc3,
                   t_Tip2_Title, t_Tip2_Desc1, t_Tip2_Desc2, t_Tip2_Desc3, t_Tip3_Title, t_Tip3_Desc1,
                   t_Tip3_Desc2, t_Tip3_Desc3, t_Tip3_Desc4, t_Tip3_Desc5, t_Tip3_Desc6, t_Tip4_Title,
                   t_Tip4_Desc1, t_Tip4_Desc2, t_Tip4_Desc3, t_Tip5_Title, t_Tip5_Desc1, t_Tip5_Desc2,
                   t_Tip5_Desc3, t_Tip5_Desc4, t_Tip5_Desc5, t_Tip5_Desc6)

namespace {

using Guide = UIPanel_CollectCardGuide;

// Pairs each text with the end of its key. The numbers of the two sides needn't agree:
// `t_Tip3_Desc1` shows `Tips3/Content3`, while `t_Tip3_Desc2` shows `Tips3/Content1`. A new text
// member needs a row here, or `RefreshPanel` won't fill it.
constexpr struct {
  Ref<Text> Guide::*text;
  const char* term;
} Terms[] = {
    {&Guide::t_Tip1_Title, "Tips1/Title"},    {&Guide::t_Tip1_Desc1, "Tips1/Content1"},
    {&Guide::t_Tip1_Desc2, "Tips1/Content2"}, {&Guide::t_Tip1_Desc3, "Tips1/Content3"},
    {&Guide::t_Tip2_Title, "Tips2/Title"},    {&Guide::t_Tip2_Desc1, "Tips2/Content1"},
    {&Guide::t_Tip2_Desc2, "Tips2/Content2"}, {&Guide::t_Tip2_Desc3, "Tips2/Content3"},
    {&Guide::t_Tip3_Title, "Tips3/Title"},    {&Guide::t_Tip3_Desc1, "Tips3/Content3"},
    {&Guide::t_Tip3_Desc2, "Tips3/Content1"}, {&Guide::t_Tip3_Desc3, "Tips3/Content2"},
    {&Guide::t_Tip3_Desc4, "Tips3/Content4"}, {&Guide::t_Tip3_Desc5, "Tips3/Content5"},
    {&Guide::t_Tip3_Desc6, "Tips3/Content6"}, {&Guide::t_Tip4_Title, "Tips4/Title"},
    {&Guide::t_Tip4_Desc1, "Tips4/Content1"}, {&Guide::t_Tip4_Desc2, "Tips4/Content2"},
    {&Guide::t_Tip4_Desc3, "Tips4/Content3"}, {&Guide::t_Tip5_Title, "Tips5/Title"},
    {&Guide::t_Tip5_Desc1, "Tips5/Content1"}, {&Guide::t_Tip5_Desc2, "Tips5/Content2"},
    {&Guide::t_Tip5_Desc3, "Tips5/Content3"}, {&Guide::t_Tip5_Desc4, "Tips5/Content4"},
    {&Guide::t_Tip5_Desc5, "Tips5/Content5"}, {&Guide::t_Tip5_Desc6, "Tips5/Content6"},
};

}  // namespace

void UIPanel_CollectCardGuide::OnInitUI() {
  UIPanelBase::OnInitUI();
  InitPanel();
}

void UIPanel_CollectCardGuide::InitPanel() {
  btn_Close->Clicked.Add(this, [] {
    EventManager::ExecuteEvent(CollectCardSystem::Event_HideUI, CollectCardSystem::UIPanel_CollectCardGuide);
  });
  // The position of a button is the index of its page, so the buttons must be listed in the order
  // of `pages`. Each handler holds its own copy of `i`.
  for (size_t i = 0; i < btn_ChangePages.size(); ++i)
    btn_ChangePages[i]->Clicked.Add(this, [this, i] { TweenPage(static_cast<int32_t>(i)); });
  pageView->OnPageChanged.Add(this, &UIPanel_CollectCardGuide::TweenPage);
  InitPageView();
}

void UIPanel_CollectCardGuide::InitPageView() {
  pageView->PlacePages(pages);
  pageView->InitPageView(scrollRect->ViewSize(Axis::Horizontal), 0);
}

Routine UIPanel_CollectCardGuide::OnShowUI() {
  // Comes before the base's routine is awaited, so the first page and the texts are already set
  // when that routine runs.
  RefreshPanel();
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_CollectCardGuide::RefreshPanel() {
  TweenPage(0);
  Start(GuideAnim());
  // The prefix completes the key, so `Tips1/Title` is looked up as `Obj/CollectCards/Tips1/Title`.
  for (const auto& [text, term] : Terms)
    (this->*text)->SetText(Texts::Get(std::string("Obj/CollectCards/") + term));
}

void UIPanel_CollectCardGuide::TweenPage(int32_t index) {
  // Goes through all dots, so the dot of the former page is turned off in the same pass that turns
  // on the new one.
  for (size_t i = 0; i < lightDots.size(); ++i) lightDots[i]->SetActive(static_cast<int32_t>(i) == index);
  // Don't jump to the page if a swipe is already moving the content there.
  if (pageView->GetPageIndex() != index) pageView->pageTo(index);
}

Routine UIPanel_CollectCardGuide::GuideAnim() {
  // Shrinks all objects before the first wait, or the later ones would be visible before their
  // turn.
  for (const Ref<Node>& object : animObjects) object->SetLocalScale(0);
  co_await Seconds(0.1f);
  for (const Ref<Node>& object : animObjects) {
    Tween::Scale(object, 1, 0.2f);
    // Longer than the 0.2 seconds of the scaling, so each object is done 0.1 seconds before the
    // next one starts. The third object starts 0.1 + 2 * 0.3 = 0.7 seconds after the routine does.
    co_await Seconds(0.3f);
  }
}

}  // namespace tansy

/*
 * Feeds a list of games to a recycling carousel and keeps one dot and one package id per game, all
 * in the same order. `UpdateData` must run before `SelectCell`, which checks the index against the
 * entries. A selection made by scrolling or by `SelectCell` ends in `UpdateSelection`, which
 * stores the index that decides whether a tap opens a page.
 */
#include "game/economy/promotion/ScrollView_CrossPromotionAD.h"

#include "game/economy/promotion/UI_CrossPromotionAD_Tab.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/online/promotion/PromotedApp.h"

namespace tansy {

COMPONENT(ScrollView_CrossPromotionAD)
MEMBERS_OF(ScrollView_CrossPromotionAD, scroller, cellPrefab, tabPrefab, tabGroup)

void ScrollView_CrossPromotionAD::OnCreate() {
  context_.OnCellClicked = [self = Ref<ScrollView_CrossPromotionAD>(this)](int index) {
    if (self) self->ClickSelectCell(index);
  };
  scroller->Selected.Add(this, &ScrollView_CrossPromotionAD::UpdateSelection);
}

void ScrollView_CrossPromotionAD::UpdateData(std::vector<ItemData_CrossPromotionAD> entries) {
  entries_ = std::move(entries);
  // Without this reset, selecting index 0 again after new data would be skipped as unchanged, and
  // new dots would not be updated.
  context_.SelectedIndex = -1;
  context_.AllPackages.clear();
  for (const ItemData_CrossPromotionAD& entry : entries_) context_.AllPackages.push_back(entry.Package);
  UpdateTabs();
  scroller->SetSource(this);
}

void ScrollView_CrossPromotionAD::UpdateTabs() {
  auto& tabs = context_.AllTabs;
  // Existing dots are kept: going from 5 games to 3 destroys the last two, and going from 3 to 5
  // clones two more.
  while (tabs.size() > entries_.size()) {
    tabs.back()->Object().Destroy();
    tabs.pop_back();
  }
  while (tabs.size() < entries_.size()) {
    const Ref<SceneObject> tab = tabPrefab->Object().Clone(tabGroup);
    tab->SetActive(true);
    tabs.push_back(tab->Get<UI_CrossPromotionAD_Tab>());
  }
}

Ref<RecyclingCell> ScrollView_CrossPromotionAD::GetCellView(RecyclingView& view, int dataIndex,
                                                            int /*cellIndex*/) {
  const Ref<RecyclingCell> cell = view.TakeCell(*cellPrefab);
  auto& game = static_cast<Cell_CrossPromotionAD&>(*cell);
  // The view may return a used cell, so the click handler is added once, while the content is
  // updated on every call.
  game.Initialize(context_.OnCellClicked);
  game.UpdateContent(entries_[static_cast<size_t>(dataIndex)]);
  return cell;
}

void ScrollView_CrossPromotionAD::SelectCell(int index) {
  if (index < 0 || index >= std::ssize(entries_) || index == context_.SelectedIndex) return;
  // Store the index before scrolling, so that a `Selected` event for the same index returns early.
  UpdateSelection(index);
  scroller->ScrollTo(index, {.seconds = 0.35f, .ease = Ease::OutCubic});
}

void ScrollView_CrossPromotionAD::UpdateSelection(int index) {
  if (index == context_.SelectedIndex) return;
  context_.SelectedIndex = index;
  for (int i = 0; i < std::ssize(context_.AllTabs); ++i)
    context_.AllTabs[static_cast<size_t>(i)]->ShowGO(i == index);
}

void ScrollView_CrossPromotionAD::ClickSelectCell(int index) {
  // `SelectedIndex` is -1 until something is selected, so a negative index must be ruled out
  // separately before it is used below.
  if (index < 0 || index != context_.SelectedIndex) return;
  const std::string& package = context_.AllPackages[static_cast<size_t>(index)];
  if (IsPackageName(package)) Osprey::KestrelSdk::Instance().GetApp(package);
}

}  // namespace tansy

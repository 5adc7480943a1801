/*
 * Builds the pages of the collection book from the item chains and keeps scroll positions and red
 * points in step with the presents still to open. When the panel is set up, each listed chain
 * becomes one frame, the frames are grouped by kind, and bookmarks are made for the groups, so
 * these steps must run in that order. Frames with presents are kept in a shared dictionary, which
 * decides where a page scrolls to and which bookmarks get a red point. The cells for the town's
 * areas are made when that tab is first opened.
 */
#include "game/book/UIPanel_Collection.h"

#include <algorithm>

#include "engine/assets/Texts.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/book/CollectionFrameData.h"
#include "game/book/CollectionsFrame.h"
#include "game/book/CollectionsSceneSystem.h"
#include "game/book/UIDrag_Collection.h"
#include "game/book/UI_BookToggle_Item.h"
#include "game/book/UI_CollectionsScene.h"
#include "game/map/screen/UIPanelData_CollectedTown.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"
#include "game/widgets/cells/MakeCell.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

COMPONENT(UIPanel_Collection)
DERIVED_MEMBERS_OF(UIPanel_Collection, UIPanelBase, t_Title, btn_Close, toggle_Prop, toggle_Scene, propRoot,
                   sceneRoot, propRedPoint, sceneRedPoint, wrapContent, bookToggleTran, scrollRect,
                   grid_Scene, frameLineDefaultHeight, frameLineHeight)

using OspreyCore::UI_Manager;

namespace {

constexpr int32_t ThingsInARow = 4;

// Asks the save for news rather than `claimedItemDict`, because that dictionary is filled by the
// panel itself.
const AddMapEntry BookEntry({.button = "BTN_HandBook",
                             .tap = MapEntry::Opens(Consts::UIPanel_Collection, UIShowLayer::Popup),
                             .hasNews = [] { return BookSaveSystem::HasNews(); }});

}  // namespace

void UIPanel_Collection::OnCreate() {
  uiType = UIType::Popup;
  const auto join = [this](const char* group, auto refresh) {
    UI_Manager::Instance()->RegisterRefreshEvent(Ref<SceneObject>(Object()), {this, refresh}, group);
  };
  join("RefreshPropRedPointState", &UIPanel_Collection::RefreshPropRedPointState);
  join("RefreshSceneRedPointState", &UIPanel_Collection::RefreshSceneRedPointState);
}

void UIPanel_Collection::OnDispose() {
  UI_Manager::Instance()->UnRegisterRefreshEvent(Ref<SceneObject>(Object()));
}

void UIPanel_Collection::OnInitUI() {
  UIPanelBase::OnInitUI();
  btn_Close->Clicked.Add(this, &UIPanel_Collection::ClickBtnClose);
  InitCollectionData();
  InitFrameData();
  CreateToogle();
  InitView();
  wrapContent->Init(this);
}

Routine UIPanel_Collection::OnShowUI() {
  t_Title->SetText(Texts::Get("Obj/Main/Illustration/Title"));
  // `claimedItemDict` must be current before the next two calls: the bookmarks read it for their
  // red points, and the list reads it to find the chain to scroll to.
  AddClaimedFrame();
  RefreshRedPoint();
  CreateCollectionsFrame();
  UI_Manager::Instance()->InvokeRefreshEvent("", "RefreshCollectionRedPointState");
  if (RequestAs<UIPanelData_CollectedTown>()) toggle_Scene->SetOn(true);
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_Collection::ClickBtnClose() { UISystem::Instance().HideUI(this); }

// --- Contents --------------------------------------------------------------------------------

void UIPanel_Collection::InitCollectionData() {
  for (const auto& [key, chain] : *MergeItemChain::TotalChainsDict)
    if (BookSaveSystem::HasPlaceFor(*chain)) NeedJoinCollectionDict.Add(key, chain);
}

void UIPanel_Collection::InitFrameData() {
  for (const auto& [key, chain] : NeedJoinCollectionDict) {
    const auto frame = std::make_shared<CollectionFrameData>();
    frame->chain = chain;
    frame->frameTile = key;
    frame->itemTotalCount = chain->ChainSize;
    // The item at 1 decides the page for the whole chain.
    frame->bookType = chain->At(1)->BookType;
    // Both indexes are taken before the frame is added, so they count the frames already there.
    // `id` counts across the whole book, `indexOfThisGroup` only within the page.
    frame->id = static_cast<int32_t>(frameDataArray.size());
    std::vector<FrameRef>& page = allItems[frame->bookType];
    frame->indexOfThisGroup = static_cast<int32_t>(page.size());
    // Rounds up, so that a partly filled row counts as a whole one. A chain of 5 items needs (5 +
    // 3) / 4 = 2 rows, which gives a height of 160 + 200 * 2 = 560 with the default sizes.
    const int32_t rows = (chain->ChainSize + ThingsInARow - 1) / ThingsInARow;
    frame->height = frameLineDefaultHeight + frameLineHeight * static_cast<float>(rows);
    page.push_back(frame);
    frameDataArray.push_back(frame);
  }
}

// --- Pages -----------------------------------------------------------------------------------

void UIPanel_Collection::CreateToogle() {
  for (const auto& [bookType, frames] : allItems) {
    if (nowBookType.empty()) nowBookType = bookType;
    const Ref<UI_BookToggle_Item> bookmark = MakeCell<UI_BookToggle_Item>(bookToggleTran->GetNode());
    if (!bookmark) continue;
    bookmark->Info(bookType);
    toggleItems.Add(bookType, bookmark);
    const Ref<Toggle> toggle = bookmark->Get<Toggle>();
    toggle->SetGroup(bookToggleTran);
    // Set before the listener is added, so that this first state doesn't call `ChangeBookType`.
    // The list is filled later, by `OnShowUI`.
    toggle->SetOn(bookType == nowBookType);
    toggle->Changed.Add(this, [this, type = bookType](bool isOn) {
      if (isOn) ChangeBookType(type);
    });
  }
}

void UIPanel_Collection::ChangeBookType(const std::string& bookType) {
  if (bookType.empty() || bookType == nowBookType) return;
  nowBookType = bookType;
  CreateCollectionsFrame();
}

void UIPanel_Collection::CreateCollectionsFrame() {
  wrapContent->WrapContent(allItems[nowBookType]);
  SliderToFrame(false);
}

void UIPanel_Collection::InitView() {
  const auto show = [this](bool things) {
    propRoot->SetActive(things);
    sceneRoot->SetActive(!things);
  };
  toggle_Prop->SetOn(true);
  show(true);
  // Listening to one of the two tabs is enough, because the items are shown whenever the town is
  // switched off. The cells are made before the town is shown; they are refreshed and scrolled
  // after its root has become active.
  toggle_Scene->Changed.Add(this, [this, show](bool isOn) {
    if (isOn) IintCollectionScene();
    show(!isOn);
    if (isOn) RefreshCollectionScene();
  });
}

// --- Presents --------------------------------------------------------------------------------

void UIPanel_Collection::AddClaimedFrame() {
  // The dictionary is static, so it may still hold frames from an earlier panel. It is refilled in
  // the order of `frameDataArray`, so that the first match in `GetNextClaimableIndex` is the first
  // such chain on the page.
  claimedItemDict->Clear();
  for (const FrameRef& frame : frameDataArray)
    if (BookSaveSystem::HasNews(*frame->chain)) claimedItemDict->Add(frame->frameTile, frame);
}

void UIPanel_Collection::TryRemoveFrameDict(const std::string& frameTitle) {
  // If the chain isn't in the dictionary, nothing has changed, and the list must not scroll away
  // under the player.
  if (!claimedItemDict->Remove(frameTitle)) return;
  SliderToFrame(true);
  RefreshRedPoint();
}

void UIPanel_Collection::RefreshItemByFrame() {
  AddClaimedFrame();
  for (const FrameRef& frame : frameDataArray)
    if (frame->item) frame->item->RefreshItemState();
  RefreshRedPoint();
}

int32_t UIPanel_Collection::GetNextClaimableIndex() const {
  // The list holds just the current page, so the position within the page is needed here, not
  // `id`.
  for (const auto& [title, frame] : *claimedItemDict)
    if (frame->bookType == nowBookType) return frame->indexOfThisGroup;
  return -1;
}

void UIPanel_Collection::SliderToFrame(bool animate) {
  if (const int32_t next = GetNextClaimableIndex(); next >= 0) wrapContent->SpringToItem(next, animate);
}

void UIPanel_Collection::RefreshRedPoint() {
  for (const auto& [bookType, bookmark] : toggleItems)
    bookmark->SetRedPoint(std::ranges::any_of(
        *claimedItemDict, [&type = bookType](const auto& entry) { return entry.second->bookType == type; }));
}

void UIPanel_Collection::RefreshPropRedPointState(const std::string& hasNews) {
  propRedPoint->SetActive(hasNews == "true");
  RefreshItemByFrame();
}

void UIPanel_Collection::RefreshSceneRedPointState(const std::string& hasNews) {
  sceneRedPoint->SetActive(hasNews == "true");
}

// --- The town --------------------------------------------------------------------------------

void UIPanel_Collection::IintCollectionScene() {
  if (!collectionSceneList.empty()) return;
  for (const auto& area : CollectionsSceneSystem::Areas()) {
    const Ref<UI_CollectionsScene> cell = MakeCell<UI_CollectionsScene>(grid_Scene);
    if (!cell) continue;
    cell->Init(area);
    collectionSceneList.push_back(cell);
  }
}

void UIPanel_Collection::RefreshCollectionScene() {
  for (const Ref<UI_CollectionsScene>& cell : collectionSceneList) cell->Refresh();
  LocalPosition();
}

int32_t UIPanel_Collection::GetIndexCollectionsScene() const {
  const auto next = std::ranges::find_if(collectionSceneList, [](const auto& cell) {
    return CollectionsSceneSystem::Instance().HasReward(cell->areaItem->id);
  });
  return next == collectionSceneList.end() ? 0 : static_cast<int32_t>(next - collectionSceneList.begin());
}

void UIPanel_Collection::LocalPosition() {
  // Index of the last area. At least 1, to avoid a division by zero.
  const float last = std::max(1.0f, static_cast<float>(collectionSceneList.size()) - 1);
  // The first area maps to 1 and the last to 0. With 5 areas and the first reward at index 1, the
  // position is 1 - 1 / 4 = 0.75.
  scrollRect->SetNormalizedPosition(Axis::Vertical,
                                    1 - static_cast<float>(GetIndexCollectionsScene()) / last);
}

}  // namespace tansy

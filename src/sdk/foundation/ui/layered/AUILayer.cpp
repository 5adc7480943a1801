/*
 * Keeps a stack of opened requests and a queue of waiting ones, and loads the views for them.
 * `Open` queues a request or pushes it, which starts loading through `GetAsset`. The loaded view
 * is entered in `visibleViews` and waits in `assetLoadView` until `OnFrame` shows it. Closing
 * takes the request off the stack and the view out of `visibleViews`; `OnFrame` later caches or
 * destroys the view. A request can be on the stack while its view is still loading.
 */
#include "sdk/foundation/ui/layered/AUILayer.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Guard.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Screen.h"
#include "engine/ui/CanvasScaler.h"
#include "sdk/foundation/assets/AssetLoaderService.h"
#include "sdk/foundation/ui/layered/UIService.h"

namespace tansy::Osprey::UI2 {

DERIVED_MEMBERS_OF(AUILayer, AUIHideable, adjustScaleBasedOnRatio, pauseEnterScheduled)

COMPONENT(HudLayer)
COMPONENT(PopupLayer)
COMPONENT(FlyLayer)
COMPONENT(TopLayer)

namespace {

constexpr float WidestRatio = 16.0f / 9;
constexpr float SecondsUntilDestroyed = 1;

auto IsScreen(const std::string& screenId) {
  return [screenId](const AUILayer::Request& request) { return request->ScreenId() == screenId; };
}

}  // namespace

// --- The component -----------------------------------------------------------------

void AUILayer::OnCreate() {
  UIService::Register(*this, type);
  canvas = GetOrAdd<Canvas>();
  defaultCanvasSortOrder = canvas->SortingOrder();
  AdjustRaycaster();
  const Ref<CanvasScaler> scaler = Get<CanvasScaler>();
  const float ratio = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
  if (adjustScaleBasedOnRatio && scaler) scaler->matchWidthOrHeight = ratio > WidestRatio ? 1 : 0;
}

void AUILayer::OnDispose() { UIService::Unregister(*this, type); }

// The list is swapped out first, so views opened during the loop wait for the next frame. One
// closed view is handled per frame: three closed together take three frames.
void AUILayer::OnFrame() {
  for (const Ref<AUIView>& view : std::exchange(assetLoadView, {}))
    // Showing another view from `assetLoadView` may have closed `view`. A closed view must not be shown.
    if (view && GetVisibleView(view->data->ScreenId()) == view)
      RunGuarded("[AUILayer] Showing " + view->ToString(), [this, &view] { ShowView(view); });
  if (!assetUnLoadView.empty()) {
    const Ref<AUIView> view = assetUnLoadView.front();
    assetUnLoadView.erase(assetUnLoadView.begin());
    if (view) Unload(view);
  }
}

void AUILayer::Unload(Ref<AUIView> view) {
  if (view->IsCaching()) {
    cachedViews[view->data->AssetId].push_back(view);
    return;
  }
  RunGuarded("[AUILayer] Unloading " + view->ToString(), [&view] { view->Unload(); });
  view->Object().Destroy(SecondsUntilDestroyed);
}

bool AUILayer::SetViewVisibility(bool state) {
  const bool isChanged = AUIHideable::SetViewVisibility(state);
  // The base class has just set hit blocking without regard to open views. This has to run
  // afterwards, or an empty layer could block touches.
  AdjustRaycaster();
  return isChanged;
}

void AUILayer::AdjustRaycaster() {
  CanvasGroup().SetBlocksHits(isVisible && blocksRaycasts && !visibleViews.Empty());
}

void AUILayer::SetCanvasSortOrder(int order) {
  if (canvas->SortingOrder() != order) canvas->SetSortingOrder(order);
}

// --- Requests ----------------------------------------------------------------------

void AUILayer::Open(const Request& data) {
  if (pauseEnterScheduled && data->obeyAllocation) {
    if (!ReplaceScheduled(data)) Schedule(data);
    return;
  }
  // With A open, a `Foreground` request for B is pushed over A at once, while an `Enqueue` request
  // for B waits until the stack is empty. A screen already on the stack isn't pushed twice.
  if (data->Prio == UIPriority::Foreground) {
    std::erase_if(scheduledDatas, IsScreen(data->ScreenId()));
    if (!IsVisual(*data)) Push(data);
  } else if (data->Prio == UIPriority::Enqueue && !ReplaceScheduled(data)) {
    if (IsVisualEmpty())
      Push(data);
    else if (!IsVisual(*data))
      Schedule(data);
  }
}

void AUILayer::Close(const Request& data) {
  const auto isScreen = IsScreen(data->ScreenId());
  std::erase_if(scheduledDatas, isScreen);
  if (!IsVisual(*data)) return;
  // The stored request may be a different object than `data`. Its state must change, because an
  // asynchronous load still holds that object and `WhyRefused` checks it.
  for (const Request& open : visualStackDatas)
    if (isScreen(open)) open->SetState(UIState::Closed);
  // The request leaves the stack before `CloseView`, whose visibility pass must no longer count
  // it, and before `DequeueNext`, which needs an empty stack.
  std::erase_if(visualStackDatas, isScreen);
  CloseView(data);
  DequeueNext();
}

void AUILayer::SetPauseEnterScheduled(bool isPause) {
  pauseEnterScheduled = isPause;
  if (!isPause) DequeueNext();
}

void AUILayer::DequeueNext() {
  if (!IsVisualEmpty() || scheduledDatas.empty()) return;
  const Request next = scheduledDatas.front();
  scheduledDatas.erase(scheduledDatas.begin());
  Push(next);
}

void AUILayer::Push(const Request& data) {
  // State and stack are updated before loading starts, since `WhyRefused` rejects a load whose
  // request is closed or not on the stack.
  data->SetState(UIState::Visible);
  visualStackDatas.push_back(data);
  OpenView(data);
}

void AUILayer::Schedule(const Request& data) {
  data->SetState(UIState::Scheduled);
  scheduledDatas.push_back(data);
}

bool AUILayer::ReplaceScheduled(const Request& data) {
  const auto place = std::find_if(scheduledDatas.begin(), scheduledDatas.end(), IsScreen(data->ScreenId()));
  if (place == scheduledDatas.end()) return false;
  // The new request takes over the old one's place: with A, B, C waiting, another request for B
  // stays second.
  data->SetState(UIState::Scheduled);
  *place = data;
  return true;
}

bool AUILayer::IsVisual(const UIDataBase& data) const {
  return std::any_of(visualStackDatas.begin(), visualStackDatas.end(), IsScreen(data.ScreenId()));
}

// --- Views -------------------------------------------------------------------------

AUILayer::ViewPromise AUILayer::OpenView(const Request& data) {
  const ViewPromise promise = GetAsset(data);
  promise->Then([self = Ref<AUILayer>(this), data](const Ref<AUIView>& view) {
    if (!self) return;
    self->visibleViews.Set(data->ScreenId(), view);
    self->assetLoadView.push_back(view);
  });
  return promise;
}

void AUILayer::ShowView(Ref<AUIView> view) {
  if (!view) return;
  Show(*view, true);
  view->Show();
  OnShowUIEvent.Raise(*view);
  OptimizeVisibleViews();
  AdjustRaycaster();
}

void AUILayer::CloseView(const Request& data) {
  const std::string screenId = data->ScreenId();
  if (const Ref<AUIView> view = GetVisibleView(screenId)) {
    RunGuarded("[AUILayer] Hiding " + screenId, [&view] { view->Hide(); });
    // If the view is closed before its first frame, it must not be shown in that frame.
    std::erase(assetLoadView, view);
    visibleViews.Remove(screenId);
    OnHideUIEvent.Raise(*view);
    Show(*view, false);
    assetUnLoadView.push_back(view);
  }
  OptimizeVisibleViews();
  AdjustRaycaster();
}

void AUILayer::Clear() {
  // Iterates over a copy, because `CloseView` removes entries from `visibleViews`. Calling it
  // instead of `Close` keeps waiting requests from being opened between two closings.
  const OrderedMap<std::string, Ref<AUIView>> open = visibleViews;
  for (const auto& [screenId, view] : open)
    if (view) RunGuarded("[AUILayer] Closing " + screenId, [this, &view = view] { CloseView(view->data); });
  visibleViews.Clear();
  scheduledDatas.clear();
  visualStackDatas.clear();
}

void AUILayer::Show(AUIView& view, bool state) {
  if (view.SetViewVisibility(state)) OnVisibleUIEvent.Raise(view);
}

// Walks from the top down, so that `isCovered` tells whether an `Exclude` view lies above. With A,
// an `Exclude` view B and a `Stand` view C from bottom to top, B and C are visible, and A is too
// only if it is `Stand`.
void AUILayer::OptimizeVisibleViews() {
  std::vector<Ref<AUIView>> changed;
  bool isCovered = false;
  for (auto request = visualStackDatas.rbegin(); request != visualStackDatas.rend(); ++request) {
    const Ref<AUIView> view = GetVisibleView((*request)->ScreenId());
    if (!view || (*request)->State == UIState::Closed) continue;
    const UIVisibleType visibleType = (*request)->VisibleType;
    if (view->SetViewVisibility(visibleType == UIVisibleType::Stand || !isCovered)) changed.push_back(view);
    isCovered |= visibleType == UIVisibleType::Exclude;
  }
  // Raised after the walk, because a listener that opens or closes a view would change the stack
  // during the iteration. The lowest view is reported first.
  for (auto view = changed.rbegin(); view != changed.rend(); ++view) OnVisibleUIEvent.Raise(**view);
  const Ref<AUIView> top = IsVisualEmpty() ? nullptr : GetVisibleView(visualStackDatas.back()->ScreenId());
  if (top) top->GetNode().SetLast();
}

std::vector<Ref<AUIView>> AUILayer::GetVisibleViews() const {
  std::vector<Ref<AUIView>> views;
  for (const Request& request : visualStackDatas)
    if (const Ref<AUIView> view = GetVisibleView(request->ScreenId())) views.push_back(view);
  return views;
}

Ref<AUIView> AUILayer::GetVisibleView(const std::string& screenId) const {
  const Ref<AUIView>* const view = visibleViews.Find(screenId);
  return view ? *view : nullptr;
}

Ref<AUIView> AUILayer::GetCacheView(const std::string& assetId, const std::string& uniqueId) {
  // The joined key has to equal the view's `ScreenId()`: asset id "Shop" and unique id "7" look
  // for "Shop_7".
  const Ref<AUIView> open = GetVisibleView(assetId + "_" + uniqueId);
  return open ? open : TakeCached(assetId);
}

Ref<AUIView> AUILayer::TakeCached(const std::string& assetId) {
  std::vector<Ref<AUIView>>& kept = cachedViews[assetId];
  std::erase(kept, nullptr);
  if (kept.empty()) return nullptr;
  const Ref<AUIView> view = kept.back();
  kept.pop_back();
  return view;
}

// --- Loading -----------------------------------------------------------------------

AUILayer::ViewPromise AUILayer::GetAsset(const Request& data) {
  const auto promise = std::make_shared<Promises::Promise<Ref<AUIView>>>();
  if (const Ref<AUIView> cached = TakeCached(data->AssetId)) {
    // A reused view skips `Load` and only gets the new request. The promise is already resolved
    // when it is returned.
    cached->data = data;
    promise->Resolve(cached);
    return promise;
  }
  const auto take = [self = Ref<AUILayer>(this), data, promise](const Ref<SceneObject>& object) {
    const Ref<AUIView> view = object ? object->Get<AUIView>() : nullptr;
    // Only an asynchronous load can be overtaken by `Close` or `Clear`, so a synchronous one isn't
    // checked.
    std::string refusal = self && data->async ? self->WhyRefused(*data) : "";
    if (!view) refusal = Format("[AUILayer]The loaded asset '{0}' doesn't have on it.", data->AssetId);
    if (!refusal.empty()) {
      if (view) view->SetViewVisibility(false);
      if (object) object->Destroy();
      promise->Reject(Error(refusal));
      return;
    }
    view->data = data;
    // The view is made invisible before its object is activated, so that it doesn't appear while
    // `Load` runs.
    view->SetViewVisibility(false);
    object->SetActive(true);
    view->Load();
    promise->Resolve(view);
  };
  using Addressable::AssetLoaderService;
  if (data->async)
    AssetLoaderService::InstantiatePrefabAsync(data->AssetId, GetNode(), true)
        ->Then(take, [promise](const Error& error) { promise->Reject(error); });
  else
    take(AssetLoaderService::InstantiatePrefab(data->AssetId, GetNode(), true));
  return promise;
}

std::string AUILayer::WhyRefused(const UIDataBase& data) const {
  if (!IsVisual(data) || data.State == UIState::Closed)
    return "result.State == Statuses.Rejected || data.UIState == Statuses.Closed";
  // A second load for the same screen is refused if the first has already delivered its view.
  return visibleViews.Has(data.ScreenId()) ? " or loading this.visibleViews existed!" : "";
}

}  // namespace tansy::Osprey::UI2

#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "sdk/foundation/core/Promise.h"
#include "sdk/foundation/ui/layered/AUIView.h"

namespace tansy::Osprey::UI2 {

/// A canvas with a stack of open views and a queue of requests that wait until the stack is empty. A view is
/// shown in the frame after it was opened. After it was closed, it is cached or unloaded a little later.
/// Unused by this game.
class AUILayer : public AUIHideable {
 public:
  using Request = std::shared_ptr<UIDataBase>;
  using ViewPromise = Promises::PromiseRef<Ref<AUIView>>;
  using ViewEvent = Multicast<AUIView&>;

  ViewEvent OnShowUIEvent;
  ViewEvent OnHideUIEvent;
  ViewEvent OnVisibleUIEvent;

  UILayerType LayerType() const { return type; }
  /// Returns the layer's name, such as "PopupPanelLayer".
  virtual std::string ToString() const { return EnumText(type) + "PanelLayer"; }
  bool SetViewVisibility(bool state) override;

  /// Opens the requested view or queues the request, as its priority says.
  void Open(const Request& data);
  /// Closes the view and removes requests for it from the queue.
  void Close(const Request& data);
  /// While `isPause` is true, requests with `obeyAllocation` are queued instead of opened.
  void SetPauseEnterScheduled(bool isPause);
  /// Opens the next waiting request if no view is open.
  void DequeueNext();

  /// The promise is resolved when the view is loaded, and rejected if it can't be.
  virtual ViewPromise OpenView(const Request& data);
  virtual void CloseView(const Request& data);
  virtual void ShowView(Ref<AUIView> view);
  /// Closes all views and empties the queue.
  virtual void Clear();

  bool IsVisualEmpty() const { return visualStackDatas.empty(); }
  bool IsVisual(const UIDataBase& data) const;
  /// Returns the open views, the lowest first.
  std::vector<Ref<AUIView>> GetVisibleViews() const;
  Ref<AUIView> GetVisibleView(const std::string& screenId) const;
  /// Returns the open view, or else takes a view of the same template out of the cache.
  Ref<AUIView> GetCacheView(const std::string& assetId, const std::string& uniqueId);

  int GetCanvasSortOrder() const { return canvas->SortingOrder(); }
  void SetCanvasSortOrder(int order);
  void ResetCanvasSortOrder() { SetCanvasSortOrder(defaultCanvasSortOrder); }

  void OnCreate() override;
  void OnFrame() override;
  void OnDispose() override;

  HAS_MEMBERS(AUILayer)

 protected:
  UILayerType type = UILayerType::Popup;
  bool adjustScaleBasedOnRatio = true;
  bool pauseEnterScheduled = false;
  Ref<Canvas> canvas;
  int defaultCanvasSortOrder = 0;

 private:
  ViewPromise GetAsset(const Request& data);
  /// Returns why a view that was loaded asynchronously may not open any more; empty if it may.
  std::string WhyRefused(const UIDataBase& data) const;
  Ref<AUIView> TakeCached(const std::string& assetId);
  void Unload(Ref<AUIView> view);
  void Push(const Request& data);
  void Schedule(const Request& data);
  /// Replaces a waiting request for the same view. Returns false if there is none.
  bool ReplaceScheduled(const Request& data);
  void Show(AUIView& view, bool state);
  void OptimizeVisibleViews();
  /// Lets touches pass through the layer while no view is open.
  void AdjustRaycaster();

  std::map<std::string, std::vector<Ref<AUIView>>> cachedViews;
  OrderedMap<std::string, Ref<AUIView>> visibleViews;
  std::vector<Ref<AUIView>> assetLoadView;
  std::vector<Ref<AUIView>> assetUnLoadView;
  std::vector<Request> scheduledDatas;
  /// The requests of the open views; the last one is on top.
  std::vector<Request> visualStackDatas;
};

/// A layer of a fixed type. The layers that derive from it are listed from bottom to top.
template <UILayerType Own>
class LayerOf : public AUILayer {
 public:
  void OnCreate() override {
    type = Own;
    AUILayer::OnCreate();
  }
};
class HudLayer : public LayerOf<UILayerType::Hud> {};
class PopupLayer : public LayerOf<UILayerType::Popup> {};
class FlyLayer : public LayerOf<UILayerType::Fly> {};
class TopLayer : public LayerOf<UILayerType::Top> {};

}  // namespace tansy::Osprey::UI2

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

/// A canvas with a stack of open views, and a queue of requests that wait until the stack is empty. `OnFrame`
/// shows the views that were opened, and caches or unloads those that were closed. Unused by this game.
class AUILayer : public AUIHideable {
 public:
  using Request = std::shared_ptr<UIDataBase>;
  using ViewPromise = Promises::PromiseRef<Ref<AUIView>>;
  using ViewEvent = Multicast<AUIView&>;

  ViewEvent OnShowUIEvent;
  ViewEvent OnHideUIEvent;
  /// Raised when a view becomes visible or invisible. An open view can be invisible while another view covers
  /// it.
  ViewEvent OnVisibleUIEvent;

  UILayerType LayerType() const { return type; }
  /// Returns the layer's name, such as "PopupPanelLayer".
  virtual std::string ToString() const { return EnumText(type) + "PanelLayer"; }
  bool SetViewVisibility(bool state) override;

  /// Opens the requested view, or queues the request, depending on its priority.
  void Open(const Request& data);
  /// Closes the requested view, and removes waiting requests for it from the queue.
  void Close(const Request& data);
  /// While `isPause` is true, `Open` queues each request whose field `obeyAllocation` is true, whatever its
  /// priority is. When `isPause` is set to false, the next waiting request is opened if no view is open.
  void SetPauseEnterScheduled(bool isPause);
  /// Opens the next waiting request if no view is open.
  void DequeueNext();

  /// Loads the requested view and opens it. Other code must call `Open`, which also updates the queue. The
  /// promise is resolved when the view is loaded, and rejected if that fails.
  virtual ViewPromise OpenView(const Request& data);
  /// Hides the requested view. Other code must call `Close`, which also updates the queue.
  virtual void CloseView(const Request& data);
  /// Makes an open view visible. Called by `OnFrame` after the view was opened.
  virtual void ShowView(Ref<AUIView> view);
  /// Closes all views and empties the queue.
  virtual void Clear();

  bool IsVisualEmpty() const { return visualStackDatas.empty(); }
  bool IsVisual(const UIDataBase& data) const;
  /// Returns the open views from bottom to top.
  std::vector<Ref<AUIView>> GetVisibleViews() const;
  Ref<AUIView> GetVisibleView(const std::string& screenId) const;
  /// Returns the open view with these ids. If there is none, returns a cached view of the same template and
  /// removes it from the cache.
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
  /// Returns the reason why a view that was loaded asynchronously must not open any more; empty if it may
  /// open.
  std::string WhyRefused(const UIDataBase& data) const;
  Ref<AUIView> TakeCached(const std::string& assetId);
  void Unload(Ref<AUIView> view);
  void Push(const Request& data);
  void Schedule(const Request& data);
  /// Replaces a waiting request for the same view with this one. Returns false if no such request is waiting.
  bool ReplaceScheduled(const Request& data);
  void Show(AUIView& view, bool state);
  void OptimizeVisibleViews();
  /// Makes the layer block touches only while a view is open.
  void AdjustRaycaster();

  std::map<std::string, std::vector<Ref<AUIView>>> cachedViews;
  OrderedMap<std::string, Ref<AUIView>> visibleViews;
  std::vector<Ref<AUIView>> assetLoadView;
  std::vector<Ref<AUIView>> assetUnLoadView;
  std::vector<Request> scheduledDatas;
  /// The requests of the open views; the last one is on top.
  std::vector<Request> visualStackDatas;
};

/// A layer of a fixed type. The classes below are listed from the bottom layer to the top one.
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

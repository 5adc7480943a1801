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

/// One of the canvases that lie above each other, with a stack of open screens and
/// a queue of requests that wait until it is empty. A view that was opened shows in
/// the next frame; one that was closed is kept or unloaded a little later.
class AUILayer : public AUIHideable {
 public:
  using Request = std::shared_ptr<UIDataBase>;
  using ViewPromise = Promises::PromiseRef<Ref<AUIView>>;
  using ViewEvent = Multicast<AUIView&>;

  ViewEvent OnShowUIEvent;
  ViewEvent OnHideUIEvent;
  ViewEvent OnVisibleUIEvent;

  UILayerType LayerType() const { return type; }
  /// "PopupPanelLayer"
  virtual std::string ToString() const { return EnumText(type) + "PanelLayer"; }
  bool SetViewVisibility(bool state) override;

  /// Shows the screen, or lets it wait, as the request's priority says.
  void Open(const Request& data);
  /// Also takes the screen out of the queue.
  void Close(const Request& data);
  /// Holds back the requests that obey allocation.
  void SetPauseEnterScheduled(bool isPause);
  /// Opens the next waiting request when the layer is empty.
  void DequeueNext();

  /// Settled when the view is loaded; a view that can't be had rejects it.
  virtual ViewPromise OpenView(const Request& data);
  virtual void CloseView(const Request& data);
  virtual void ShowView(Ref<AUIView> view);
  /// Closes everything and forgets what waits.
  virtual void Clear();

  bool IsVisualEmpty() const { return visualStackDatas.empty(); }
  bool IsVisual(const UIDataBase& data) const;
  /// The lowest first.
  std::vector<Ref<AUIView>> GetVisibleViews() const;
  Ref<AUIView> GetVisibleView(const std::string& screenId) const;
  /// The open view or one that was kept, which is kept no longer then.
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
  /// Why a view that took its time to load may not open any more; empty when it may.
  std::string WhyRefused(const UIDataBase& data) const;
  Ref<AUIView> TakeCached(const std::string& assetId);
  void Unload(Ref<AUIView> view);
  void Push(const Request& data);
  void Schedule(const Request& data);
  /// Puts the request in the place of one for the same screen.
  bool ReplaceScheduled(const Request& data);
  void Show(AUIView& view, bool state);
  void OptimizeVisibleViews();
  /// A layer without open views lets touches through.
  void AdjustRaycaster();

  std::map<std::string, std::vector<Ref<AUIView>>> cachedViews;
  OrderedMap<std::string, Ref<AUIView>> visibleViews;
  std::vector<Ref<AUIView>> assetLoadView;
  std::vector<Ref<AUIView>> assetUnLoadView;
  std::vector<Request> scheduledDatas;
  /// The last one is on top.
  std::vector<Request> visualStackDatas;
};

/// The layers, the lowest first.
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

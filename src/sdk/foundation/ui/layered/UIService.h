#pragma once

#include <map>

#include "base/RunState.h"
#include "sdk/foundation/ui/layered/AUILayer.h"

namespace tansy::Osprey::UI2 {

/// Knows the layers that are in the scene, and passes on what happens on them.
class UIService {
 public:
  template <class... Arguments>
  using Event = RunState<Multicast<UILayerType, Arguments...>>;
  static inline Event<const UIDataBase&> OnCloseUIEvent;
  /// The last screen of the layer was closed.
  static inline Event<> OnAllUIClosed;
  static inline Event<AUIView&> OnShowUIEvent;
  static inline Event<AUIView&> OnHideUIEvent;
  static inline Event<AUIView&> OnVisibleUIEvent;

  static inline RunState<bool> HasInitSuccess;

  /// The first layer of a type stays until it leaves.
  static void Register(AUILayer& layer, UILayerType type);
  static void Unregister(AUILayer& layer, UILayerType type);
  /// None when there is no such layer.
  static Ref<AUILayer> GetUILayer(UILayerType type);
  static void Close(UILayerType layerType, const AUILayer::Request& data);

 private:
  struct Registered {
    Ref<AUILayer> layer;
    AUILayer::ViewEvent::Handler onShow, onHide, onVisible;
  };
  static inline RunState<std::map<UILayerType, Registered>> panelLayers;
};

}  // namespace tansy::Osprey::UI2

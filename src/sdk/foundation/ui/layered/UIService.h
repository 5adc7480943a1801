#pragma once

#include <map>

#include "base/RunState.h"
#include "sdk/foundation/ui/layered/AUILayer.h"

namespace tansy::Osprey::UI2 {

/// The layers of the scene, by their types. A layer is a canvas that shows views, such as panels. A listener
/// that is added here is called for the views of all layers. Unused by this game.
class UIService {
 public:
  template <class... Arguments>
  using Event = RunState<Multicast<UILayerType, Arguments...>>;
  static inline Event<const UIDataBase&> OnCloseUIEvent;
  /// Raised when the last view of a layer was closed.
  static inline Event<> OnAllUIClosed;
  static inline Event<AUIView&> OnShowUIEvent;
  static inline Event<AUIView&> OnHideUIEvent;
  static inline Event<AUIView&> OnVisibleUIEvent;

  static inline RunState<bool> HasInitSuccess;

  /// Adds a layer. Does nothing if there is already a layer of this type.
  static void Register(AUILayer& layer, UILayerType type);
  static void Unregister(AUILayer& layer, UILayerType type);
  /// Returns the layer of this type, or nullptr if there is none.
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

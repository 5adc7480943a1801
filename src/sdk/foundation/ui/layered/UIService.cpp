/*
 * Keeps one layer for each type and passes the show, hide and visible events of the layers on to
 * listeners shared by all of them, with the type added. Closing runs the other way: the layer is
 * looked up by type, gets the request, and then the shared close events are raised.
 */
#include "sdk/foundation/ui/layered/UIService.h"

namespace tansy::Osprey::UI2 {

void UIService::Register(AUILayer& layer, UILayerType type) {
  if (panelLayers->contains(type)) return;
  Registered& added = (*panelLayers)[type];
  added.layer = layer;
  // A layer whose type is outside `Hud` to `Top` can still be found, but its events aren't passed
  // on.
  if (type < UILayerType::Hud || type > UILayerType::Top) return;
  const auto passOn = [type, &layer](Event<AUIView&>& event) {
    return AUILayer::ViewEvent::Handler(&layer, [type, &event](AUIView& view) { event->Raise(type, view); });
  };
  // The handlers are stored so that `Unregister` can remove exactly these.
  layer.OnShowUIEvent.Add(added.onShow = passOn(OnShowUIEvent));
  layer.OnHideUIEvent.Add(added.onHide = passOn(OnHideUIEvent));
  layer.OnVisibleUIEvent.Add(added.onVisible = passOn(OnVisibleUIEvent));
}

void UIService::Unregister(AUILayer& layer, UILayerType type) {
  const auto found = panelLayers->find(type);
  // A layer that `Register` turned down must not remove the one that holds the type.
  if (found == panelLayers->end() || found->second.layer != &layer) return;
  layer.OnShowUIEvent.Remove(found->second.onShow);
  layer.OnHideUIEvent.Remove(found->second.onHide);
  layer.OnVisibleUIEvent.Remove(found->second.onVisible);
  panelLayers->erase(found);
}

Ref<AUILayer> UIService::GetUILayer(UILayerType type) {
  const auto found = panelLayers->find(type);
  return found == panelLayers->end() ? nullptr : found->second.layer;
}

void UIService::Close(UILayerType layerType, const AUILayer::Request& data) {
  const Ref<AUILayer> layer = GetUILayer(layerType);
  if (!layer || !data) return;
  layer->Close(data);
  OnCloseUIEvent->Raise(layerType, *data);
  if (layer->IsVisualEmpty()) OnAllUIClosed->Raise(layerType);
}

}  // namespace tansy::Osprey::UI2

/*
 * Keeps one widget per type and, once a canvas is set, sorts the widgets into its layers.
 * `_cacheObjects` maps types to widgets, and `_holders` maps layers to their nodes. Widgets can be
 * registered before or after `SetCanvas`: `Add` places a widget if its layer exists, and
 * `SetCanvas` places those already registered.
 */
#include "game/widgets/legacy/UIManager.h"

#include "engine/ui/Canvas.h"
#include "game/widgets/effects/GameGraphicRaycaster.h"

namespace tansy {

COMPONENT(UIManager)

// --- Shared widgets -------------------------------------------------------------------

Ref<UICacheInfo> UIManager::GetCacheSceneObject(std::type_index type) const {
  const Ref<UICacheInfo>* const widget = _cacheObjects.Find(type);
  // An entry can stay in the map after its object is destroyed. Treating it as missing lets `Add`
  // register a successor.
  return widget && *widget && !(*widget)->Object().IsDestroyed() ? *widget : Ref<UICacheInfo>();
}

bool UIManager::Add(std::type_index type, Ref<UICacheInfo> widget) {
  // The check doesn't compare instances, so registering the same widget twice destroys it.
  if (GetCacheSceneObject(type)) {
    widget->CacheSceneObject()->Destroy();
    return false;
  }
  _cacheObjects.Set(type, widget);
  AddToHolder(widget);
  return true;
}

void UIManager::Remove(std::type_index type) {
  if (const Ref<UICacheInfo> widget = GetCacheSceneObject(type)) widget->CacheSceneObject()->Destroy();
  _cacheObjects.Remove(type);
}

// --- Layers -----------------------------------------------------------------------------

void UIManager::CreateUIHierarchy() {
  const Ref<SceneObject> root = Scene::Find("/UI");
  SetCanvas(root ? root->Get<Canvas>() : Ref<Canvas>());
}

void UIManager::SetCanvas(Ref<Canvas> canvas) {
  if (!canvas) return;
  for (const UIHolderType type : createOrderHolders) {
    Ref<Node> holder = canvas->GetNode().FindChild(EnumText(type));
    if (!holder) holder = CreateHolder(type, canvas)->GetNode();
    AddUISortingOrderGroup(holder);
    _holders.Set(type, holder->GetRect());
  }
  // Each call moves its layer to the end, so `MapUI`, moved last, ends up on top. A type listed
  // here must also be in `createOrderHolders`, or its layer would be null.
  for (const UIHolderType type : showOrderHolders) GetHolderByType(type)->SetLast();
  // Iterate over a copy of `_cacheObjects`: moving a widget to its layer can make it visible, and the widget
  // may then register other widgets.
  for (const auto& [type, widget] : OrderedMap(_cacheObjects))
    if (widget) AddToHolder(widget);
}

Ref<SceneObject> UIManager::CreateHolder(UIHolderType type, Ref<Canvas> canvas) {
  // Copied before the layer is created, so that the layer isn't in the list and doesn't become its
  // own child.
  const std::vector<Ref<Node>> before = canvas->GetNode().Children();
  const Ref<SceneObject> holder = Scene::Create(std::string(EnumText(type)), canvas->GetNode());
  holder->GetRect()->Stretch();
  if (type == UIHolderType::ChatAndCutScene)
    for (const Ref<Node>& child : before) child->SetParent(holder->GetNode(), Keep::Local);
  return holder;
}

void UIManager::AddUISortingOrderGroup(Ref<Node> node) {
  if (!*isOpenUISortingOrderGroup) return;
  node->GetOrAdd<Canvas>();
  node->GetOrAdd<GameGraphicRaycaster>();
}

void UIManager::AddToHolder(Ref<UICacheInfo> widget) {
  AddToHolder(widget->HolderType(), widget->CacheSceneObject()->GetNode(), false);
}

void UIManager::AddToHolder(UIHolderType type, Ref<Node> node, bool worldStay) {
  const Ref<Rect> holder = GetHolderByType(type);
  // `SetCanvas` creates no layer for `Info`, so a widget that keeps this default type stays where
  // it is.
  if (!holder || !node) return;
  node->SetParent(holder, worldStay ? Keep::World : Keep::Local);
  if (type == UIHolderType::MapUI) AddUISortingOrderGroup(node);
}

Ref<Rect> UIManager::GetHolderByType(UIHolderType type) const {
  const Ref<Rect>* const holder = _holders.Find(type);
  return holder ? *holder : Ref<Rect>();
}

void UIManager::ResetUIHierarchy() {
  _holders.Clear();
  // The map is emptied first and the loop runs over its old content, so the widgets that stay can
  // be added back during the iteration.
  for (const auto& [type, widget] : std::exchange(_cacheObjects, {})) {
    if (!widget || !widget->GlobalCache()) continue;
    widget->CacheSceneObject()->SetParent(Object(), Keep::Local);
    _cacheObjects.Set(type, widget);
  }
}

}  // namespace tansy

// The part of `AssetSystem` that creates the views of items and bubbles, and keeps unused views in pools.

#include "game/shell/assets/AssetSystem.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/core/Scene.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/view/BubbleItem.h"
#include "game/board/view/MergeItem.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

namespace {

constexpr const char* BubbleTemplate = "BubbleItem";
constexpr const char* InterfaceLayer = "UI";

Ref<Node> PoolRoot() { return UISystem::Instance().poolRootTran; }

/// Returns whether the object is null or marked for destruction. An object that was destroyed in this frame
/// isn't null before the frame ends.
bool IsGone(const Ref<SceneObject>& object) { return !object || object->IsDestroyed(); }
template <class T>
bool IsGone(const Ref<T>& view) {
  // A component can outlive its usefulness while its pointer is still set, so this asks the object
  // that it belongs to.
  return !view || view->Object().IsDestroyed();
}

/// Returns the name of the template that shows the item. If the item has none, this is the template of a
/// wrapped present.
std::string PictureOf(const std::string& item) { return MergeRewardItem{item, 1, ""}.ShowRewardPrefabName(); }

/// Makes the node a child of `parent` and resets its position, rotation and scale.
void Place(Node& node, const Ref<Node>& parent) {
  node.SetParent(parent, Keep::Local);
  node.SetLocalPosition(Vec3(0));
  node.SetLocalEuler(Vec3(0));
  node.SetLocalScale(Vec3(1));
}

}  // namespace

template <class T>
Ref<T> AssetSystem::TakeFrom(std::vector<Ref<T>>& pool) {
  // Views can be destroyed while they wait in the pool, so these are dropped first. Of the rest,
  // the one that has waited longest is handed out and leaves the pool, so no two callers get the
  // same view.
  std::erase_if(pool, [](const Ref<T>& one) { return IsGone(one); });
  if (pool.empty()) return {};
  const Ref<T> taken = pool.front();
  pool.erase(pool.begin());
  return taken;
}

Ref<MergeItem> AssetSystem::TakeMergeItem(const std::string& templateName, Ref<Node> parent) {
  // The pools are keyed by item name, not by the name of the picture's template. Items that share
  // the picture of a wrapped present therefore still have separate pools. Looking up a new name
  // creates an empty pool.
  const Ref<MergeItem> view = TakeFrom(mergeItemPoolDict[templateName]);
  if (!view) return {};
  Place(view->GetNode(), parent);
  // `Place` resets only the outer node. The sprite root has a scale of its own, which may still
  // hold a value from the view's last use.
  if (view->spriteRootTran) view->spriteRootTran->SetLocalScale(Vec3(1));
  view->SetEnabled(true);
  return view;
}

Ref<MergeItem> AssetSystem::SpawnMergeItem(const std::string& templateName, Ref<Node> parent) {
  if (templateName.empty()) {
    Log::Error("[SpawnMergeItem] prefab name is null");
    return {};
  }
  // Builds a new view only if the pool has none. The result is null if the name is empty or the
  // picture can't be created, so callers have to check it.
  if (const Ref<MergeItem> pooled = TakeMergeItem(templateName, parent)) return pooled;
  return BuildMergeItem(templateName, Instantiate(PictureOf(templateName), parent), parent);
}

void AssetSystem::SpawnMergeItemAsync(const std::string& templateName, Ref<Node> parent,
                                      std::function<void(Ref<MergeItem>)> callback) {
  if (templateName.empty()) return Log::Error("[SpawnMergeItem] prefab name is null");
  // With a pooled view, the callback runs before this method returns; otherwise it runs once the
  // picture has arrived. Callers must cope with both orders. For an empty name or a missing
  // picture, it isn't called.
  if (const Ref<MergeItem> pooled = TakeMergeItem(templateName, parent)) return callback(pooled);
  InstantiateAsync(PictureOf(templateName), parent,
                   [templateName, parent, callback = std::move(callback)](Ref<SceneObject> picture) {
                     if (const Ref<MergeItem> view = BuildMergeItem(templateName, picture, parent))
                       callback(view);
                   });
}

Ref<MergeItem> AssetSystem::BuildMergeItem(const std::string& templateName, Ref<SceneObject> picture,
                                           Ref<Node> parent) {
  if (!picture) return {};
  // Builds three levels: the outer object with the `MergeItem`, the sprite root inside it, and the
  // picture inside that. The sprite root can thus be scaled or hidden without touching the outer
  // node that callers position.
  const Ref<SceneObject> outer = Scene::Create(templateName, parent);
  outer->SetTag("Item");
  const Ref<SceneObject> spriteRoot = Scene::Create("SpriteRoot", outer->GetNode());
  spriteRoot->MakeRect();
  for (const Ref<SceneObject>& object : {outer, spriteRoot}) {
    object->SetLayer(InterfaceLayer);
    Place(object->GetNode(), object->Parent() ? Ref<Node>(object->Parent()->GetNode()) : Ref<Node>());
  }
  // The picture was created directly under `parent`, so it has to move into the sprite root;
  // otherwise it wouldn't follow the view.
  Place(picture->GetNode(), spriteRoot->GetNode());
  picture->SetActive(true);

  const Ref<MergeItem> view = outer->Add<MergeItem>();
  view->SetShowsPress(false);
  view->spriteRootTran = spriteRoot->GetNode();
  view->mainIconSprite = picture;
  return view;
}

Ref<MergeItem> AssetSystem::CreatePoolMergeItem(const std::string& templateName) {
  // Builds the view under the pool root and switches it off, so it is ready but not shown. Adding
  // it to a pool is left to the caller.
  const Ref<MergeItem> view =
      BuildMergeItem(templateName, Instantiate(PictureOf(templateName), PoolRoot()), PoolRoot());
  if (view) view->Object().SetActive(false);
  return view;
}

void AssetSystem::UnspawnMergeItem(Ref<MergeItem> view, bool cycle) {
  // A view may already have been destroyed along with its parent, even within this frame. Such a
  // view must not get into a pool.
  if (IsGone(view)) return;
  view->BeforeUnspawn();
  view->Object().SetActive(false);
  if (view->spriteRootTran) view->spriteRootTran->Object().SetActive(true);
  view->SetEnabled(true);
  view->GetNode().SetParent(PoolRoot(), Keep::Local);
  // A view is kept only if it can be found and shown again: it needs an item name as the key of
  // its pool and a picture that still exists. The name is read after `BeforeUnspawn`, so that
  // method must not clear `ItemData`, or no view would be reused.
  if (cycle && view->ItemData && !IsGone(view->mainIconSprite) && !view->ItemData->PrefabName.empty()) {
    std::vector<Ref<MergeItem>>& pool = mergeItemPoolDict[view->ItemData->PrefabName];
    // Guards against putting the same view away twice. A second entry would let two items on the
    // board share one view.
    if (std::find(pool.begin(), pool.end(), view) != pool.end()) return;
    if (pool.size() <= maxCycleCount) return pool.push_back(view);
  }
  view->Object().Destroy();
}

void AssetSystem::InitMergeItemOnLoading() {
  const auto board = MergeLevelManager::Instance().Find(MergeLevelManager::MapName_Main);
  if (!board) return;
  for (const auto& [cell, item] : board->itemDataDict) {
    // Prepares one hidden view per item on the main board, so three equal items get three views,
    // as long as their pool has room. Views already in the pool count towards the limit.
    if (!item || item->PrefabName.empty()) continue;
    std::vector<Ref<MergeItem>>& pool = mergeItemPoolDict[item->PrefabName];
    if (pool.size() >= maxCycleCount) continue;
    if (const Ref<MergeItem> view = CreatePoolMergeItem(item->PrefabName)) pool.push_back(view);
  }
}

Ref<BubbleItem> AssetSystem::SpawnBubbleItem(Ref<Node> parent) {
  Ref<BubbleItem> view = TakeFrom(BubbleItemPoolQueue);
  if (!view) {
    const Ref<SceneObject> object = Instantiate(BubbleTemplate, parent);
    view = object ? object->Get<BubbleItem>() : Ref<BubbleItem>();
    if (!view) return {};
    // Needed only for a new bubble; a pooled one keeps the layer from when it was created. The
    // steps below apply to both, as a pooled bubble comes from the pool root and may have been
    // moved or scaled.
    object->SetLayer(InterfaceLayer);
  }
  Place(view->GetNode(), parent);
  view->SetEnabled(true);
  return view;
}

void AssetSystem::UnspawnBubbleItem(Ref<BubbleItem> view) {
  if (!view) return Log::Error("[UnspawnBubbleItem] there is no bubble to put away");
  // Ends whatever the bubble was doing before it is put away, so that no state carries on in the
  // pool or shows up at the next use.
  view->StopAllBubbleStates();
  view->Object().SetActive(false);
  view->GetNode().SetParent(PoolRoot(), Keep::Local);
  std::vector<Ref<BubbleItem>>& pool = BubbleItemPoolQueue;
  // As with items, a bubble that already waits in the pool isn't added again, or two callers could
  // receive it.
  if (std::find(pool.begin(), pool.end(), view) != pool.end()) return;
  if (pool.size() <= maxCycleCount)
    pool.push_back(view);
  else
    view->Object().Destroy();
}

}  // namespace tansy

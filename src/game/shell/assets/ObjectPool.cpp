/*
 * Reuses copies of templates instead of creating and destroying one each time. `_templateDict`
 * holds an inactive model for each path, from which `CopyTemplate` clones, `_poolDict` holds the
 * waiting copies, and `_pathDict` tells from a copy's id which path it belongs to.
 * `GetSceneObject` takes a copy out; `PoolObject` and `IPoolDestory` bring it back. Copies are
 * kept only for paths that went through `Preload`. Functions that look up `Instance()` do nothing,
 * or return null, if there is no pool.
 */
#include "game/shell/assets/ObjectPool.h"

#include <algorithm>

#include "engine/effects/SkeletalAnim.h"
#include "game/shell/assets/AssetUtility.h"
#include "toolkit/utils/CustomExtension.h"

namespace tansy {

COMPONENT(ObjectPool)

namespace {

/// A position that no camera sees.
constexpr Vec3 OutOfSight(-100, -100, -100);

bool IsThere(const Ref<SceneObject>& object) { return object && !object->IsDestroyed(); }

}  // namespace

// --- Copies -------------------------------------------------------------------------------------

Ref<SceneObject> ObjectPool::CheckAndAddToTemplateDict(const std::string& path) {
  if (const auto* const known = _templateDict.Find(path); known && IsThere(*known)) return *known;
  const Ref<SceneObject> resource = AssetUtility::InstantiatePrefab(path, false);
  if (!resource) return {};
  // The loaded resource is shared, so the pool moves and deactivates a clone of its own instead.
  const Ref<SceneObject> model = resource->Clone();
  model->GetNode().SetPosition(OutOfSight);
  model->GetNode().SetParent(GetNode());
  model->SetActive(false);
  _templateDict.Set(path, model);
  return model;
}

Ref<SceneObject> ObjectPool::CopyTemplate(const std::string& path) {
  const Ref<SceneObject> model = CheckAndAddToTemplateDict(path);
  if (!model) return {};
  const Ref<SceneObject> copy = model->Clone(GetNode());
  // `TakeBack` and `IPoolDestory` recognize the pool's copies by this entry. An object without one
  // is destroyed instead of kept.
  _pathDict.emplace(copy->ReferenceId(), path);
  return copy;
}

void ObjectPool::DoLoad(const std::string& path, int count) {
  for (int i = 0; i < count; ++i) {
    const Ref<SceneObject> copy = CopyTemplate(path);
    if (!copy) return;
    copy->GetNode().SetPosition({OutOfSight.x, OutOfSight.y, 0});
    // Keep the copy active until the next frame, so that its components are initialized before a caller takes
    // the copy from the pool.
    copy->SetActive(true);
    Start(DeactivateNextFrame(copy));
    _poolDict[path].push_back(copy);
  }
}

Routine ObjectPool::DeactivateNextFrame(Ref<SceneObject> copy) {
  co_await NextFrame();
  if (!copy) co_return;
  copy->SetActive(false);
  copy->GetNode().SetPosition(Vec3(0));
}

void ObjectPool::Preload(const std::string& path, int count) {
  const Ref<ObjectPool> pool = Instance();
  if (!pool || pool->_poolDict.Has(path)) return;
  // Creates the list even if `count` is 0 or the template is missing. `TakeBack` keeps a copy only
  // if its path has a list, and a second `Preload` of the path is ignored because of it.
  pool->_poolDict[path];
  pool->_templateNum.Set(path, count);
  pool->DoLoad(path, count);
}

void ObjectPool::RefillPool() {
  const Ref<ObjectPool> pool = Instance();
  if (!pool) return;
  // Copies in use aren't counted. With a count of 5 and 2 copies waiting, 3 are added, and the
  // list grows to 8 once 3 copies in use come back. If enough are waiting, the difference is 0 or
  // negative and nothing is made.
  for (const auto& [path, count] : pool->_templateNum)
    pool->DoLoad(path, count - static_cast<int>(pool->_poolDict[path].size()));
}

// --- Taking and returning copies ------------------------------------------------------------------

Ref<SceneObject> ObjectPool::GetSceneObject(const std::string& path, bool onlyPooled) {
  const Ref<ObjectPool> pool = Instance();
  if (!pool) return {};
  Ref<SceneObject> taken;
  if (auto* const waiting = pool->_poolDict.Find(path); waiting && !waiting->empty()) {
    std::erase_if(*waiting, [](const Ref<SceneObject>& one) { return !IsThere(one); });
    // If every waiting copy turns out to be destroyed, a new one is made despite `onlyPooled`. If
    // the list was empty from the start, `onlyPooled` gives null.
    if (waiting->empty()) onlyPooled = false;
    // Fresh copies from `DoLoad` are active until the next frame and are skipped. After a
    // `Preload` of 3, a call in the same frame therefore makes a fourth copy, or returns null with
    // `onlyPooled`.
    const auto next = std::find_if(waiting->begin(), waiting->end(),
                                   [](const Ref<SceneObject>& one) { return !one->ActiveSelf(); });
    if (next != waiting->end()) {
      taken = *next;
      waiting->erase(next);
    }
  }
  if (!taken && !onlyPooled) taken = pool->CopyTemplate(path);
  if (!taken) return {};
  // The copy is still a child of the pool's node here; moving it elsewhere is up to the caller.
  taken->GetNode().SetLocalPosition(Vec3(0));
  taken->SetActive(true);
  for (const Ref<SkeletalAnim>& figure : taken->AllInChildren<SkeletalAnim>(Search::All))
    figure->SetEnabled(true);
  return taken;
}

void ObjectPool::PoolObject(Ref<SceneObject> object, float delay) {
  const Ref<ObjectPool> pool = Instance();
  if (!pool) return;
  if (delay > 0)
    pool->Start(pool->PoolLater(object, delay));
  else
    pool->TakeBack(object);
}

Routine ObjectPool::PoolLater(Ref<SceneObject> object, float delay) {
  co_await Seconds(delay);
  // The object may have been destroyed during the wait, which `TakeBack` checks first.
  TakeBack(object);
}

void ObjectPool::TakeBack(Ref<SceneObject> object) {
  if (!IsThere(object)) return;
  const auto path = _pathDict.find(object->ReferenceId());
  auto* const waiting = path == _pathDict.end() ? nullptr : _poolDict.Find(path->second);
  // Reached by objects that the pool didn't make, by copies whose path was never preloaded, and by
  // copies that were in use during a `Reset`.
  if (!waiting) return object->Destroy();
  object->SetActive(false);
  object->GetNode().SetParent(GetNode(), Keep::Local);
  CustomExtension::StopParticle(object);
  // An object may be returned twice. A second entry could hand it to another caller while its
  // first user has it deactivated.
  if (std::find(waiting->begin(), waiting->end(), object) == waiting->end()) waiting->push_back(object);
}

void ObjectPool::PoolDestroy(Ref<SceneObject> object, float delay) {
  // Bypasses the pool even for its own copies, so the lists can contain destroyed objects.
  AssetUtility::PoolDestroy(object, delay);
}

void ObjectPool::IPoolDestory(Ref<SceneObject> object, float delay, bool isNode,
                              const std::string& sortingLayer) {
  if (!IsThere(object)) return;
  if (delay > 0) {
    Start(DestroyLater(object, delay, isNode, sortingLayer));
    return;
  }
  if (_pathDict.contains(object->ReferenceId())) {
    if (!sortingLayer.empty()) CustomExtension::SetSortingLayer(object, sortingLayer);
    return TakeBack(object);
  }
  // Saves pooled copies that are direct children from being destroyed with their parent. The
  // children are passed with `isNode` true, so the search ends there: a pooled copy below a child
  // that isn't pooled is destroyed with it.
  if (!isNode)
    for (const Ref<Node>& child : object->GetNode().Children())
      if (child) IPoolDestory(child->Object(), /*delay=*/0, /*isNode=*/true, "");
  object->Destroy();
}

Routine ObjectPool::DestroyLater(Ref<SceneObject> object, float delay, bool isNode,
                                 std::string sortingLayer) {
  co_await Seconds(delay);
  // Runs all checks anew with a delay of 0, since the object or the pool may have changed during
  // the wait.
  IPoolDestory(object, 0, isNode, sortingLayer);
}

void ObjectPool::Reset() {
  const Ref<ObjectPool> pool = Instance();
  if (!pool) return;
  for (const auto& [path, model] : pool->_templateDict) AssetUtility::PoolDestroy(model);
  for (const auto& [path, waiting] : pool->_poolDict)
    for (const Ref<SceneObject>& object : waiting) AssetUtility::PoolDestroy(object);
  pool->_templateDict.Clear();
  pool->_poolDict.Clear();
  // Copies in use aren't destroyed here. Without their entries, they are destroyed when they are
  // returned.
  pool->_pathDict.clear();
  pool->_templateNum.Clear();
}

}  // namespace tansy

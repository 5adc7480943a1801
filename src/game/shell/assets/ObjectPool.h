#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "base/OrderedMap.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Pools of objects that are copies of templates. `Preload` creates the pool of a template. Pooled copies are
/// inactive children of this object. The game uses the pools of `AssetSystem` instead. Unused by this game.
class ObjectPool : public SceneSingleton<ObjectPool> {
 public:
  /// Fills the pool of a template with `count` copies. Does nothing if `Preload` was already called for this
  /// path.
  static void Preload(const std::string& path, int count);
  /// Creates copies until each pool again has the number that was passed to `Preload`.
  static void RefillPool();
  /// Takes a copy from the pool and activates it. If the pool is empty, creates a copy, or returns null if
  /// `onlyPooled` is true. If the pool contains only destroyed copies, always creates a new one.
  static Ref<SceneObject> GetSceneObject(const std::string& path, bool onlyPooled = false);
  /// Returns a copy to its pool after `delay` seconds of game time. Destroys an object that isn't from a
  /// pool.
  static void PoolObject(Ref<SceneObject> object, float delay = 0);
  /// Destroys the object after `delay` seconds, even if it is from a pool.
  static void PoolDestroy(Ref<SceneObject> object, float delay = 0);
  static void Reset();
  /// Does nothing.
  static void SaveDebugData(const std::string& /*path*/) {}

  /// Returns `object` to its pool after `delay` seconds, and moves it to `sortingLayer` unless this is empty.
  /// If the object isn't from a pool, destroys it instead. If `isNode` is false, direct children that are
  /// from a pool aren't destroyed with it, but return to their pools.
  void IPoolDestory(Ref<SceneObject> object, float delay, bool isNode, const std::string& sortingLayer);

 private:
  Routine PoolLater(Ref<SceneObject> object, float delay);
  Routine DestroyLater(Ref<SceneObject> object, float delay, bool isNode, std::string sortingLayer);
  static Routine DeactivateNextFrame(Ref<SceneObject> copy);

  Ref<SceneObject> CheckAndAddToTemplateDict(const std::string& path);
  void DoLoad(const std::string& path, int count);
  Ref<SceneObject> CopyTemplate(const std::string& path);
  void TakeBack(Ref<SceneObject> object);

  OrderedMap<std::string, Ref<SceneObject>> _templateDict;
  OrderedMap<std::string, std::vector<Ref<SceneObject>>> _poolDict;
  /// Template path of each copy, by the copy's reference id.
  std::unordered_map<uint64_t, std::string> _pathDict;
  OrderedMap<std::string, int> _templateNum;
};

}  // namespace tansy

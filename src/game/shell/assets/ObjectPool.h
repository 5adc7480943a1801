#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "base/OrderedMap.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Keeps copies of templates at hand, by their paths. What waits is inactive and lies under this
/// object. Nothing in this game fills it: `AssetSystem` has its pools.
class ObjectPool : public SceneSingleton<ObjectPool> {
 public:
  /// Makes so many copies; nothing for a path that was asked for before.
  static void Preload(const std::string& path, int count);
  /// Makes those anew that were taken since.
  static void RefillPool();
  /// An active one at the pool's own place. With `onlyPooled` none is made for a pool that has
  /// none left, unless all of its copies were destroyed.
  static Ref<SceneObject> GetSceneObject(const std::string& path, bool onlyPooled = false);
  /// Takes a copy back after the seconds of game time; what it didn't make is destroyed.
  static void PoolObject(Ref<SceneObject> object, float delay = 0);
  static void PoolDestroy(Ref<SceneObject> object, float delay = 0);
  static void Reset();
  /// Nothing is noted any more.
  static void SaveDebugData(const std::string& /*path*/) {}

  /// Takes back a copy, or what copies stand directly in an object before that is destroyed.
  /// `isNode` leaves them alone.
  void IPoolDestory(Ref<SceneObject> object, float delay, bool isNode, const std::string& sortingLayer);

 private:
  Routine PoolLater(Ref<SceneObject> object, float delay);
  Routine DestroyLater(Ref<SceneObject> object, float delay, bool isNode, std::string sortingLayer);
  static Routine Settle(Ref<SceneObject> copy);

  Ref<SceneObject> CheckAndAddToTemplateDict(const std::string& path);
  void DoLoad(const std::string& path, int count);
  Ref<SceneObject> CopyTemplate(const std::string& path);
  void TakeBack(Ref<SceneObject> object);

  OrderedMap<std::string, Ref<SceneObject>> _templateDict;
  OrderedMap<std::string, std::vector<Ref<SceneObject>>> _poolDict;
  /// Which path a copy came from, by its reference's id.
  std::unordered_map<uint64_t, std::string> _pathDict;
  OrderedMap<std::string, int> _templateNum;
};

}  // namespace tansy

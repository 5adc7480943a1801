#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/core/SceneObject.h"
#include "sdk/foundation/assets/AddressableSystem.h"

namespace tansy {

class BubbleItem;
class MergeItem;

/// Loads the game's assets and creates objects from templates. Has pools for objects that are often created
/// and removed: short effects, and the views of items and bubbles on the board. Pooled objects are inactive
/// children of `UISystem::poolRootTran`.
class AssetSystem : public Osprey::Addressable::AddressableSystem {
 public:
  static AssetSystem& Instance() { return *instance_; }

  using AddressableSystem::Instantiate;
  Ref<SceneObject> Instantiate(const std::string& name, Ref<Node> parent, Vec3 localPosition,
                               Vec3 localAngles, Vec3 localScale) const;
  void DestorySceneObject(const std::string& name, Ref<SceneObject> object) const;

  // Functions for pooled effects and other short-lived objects. Each template has its own pool. `SpawnUI`
  // takes an object from the pool, or creates one if the pool is empty, and activates it.
  Ref<SceneObject> SpawnUI(const std::string& key, Ref<Node> parent);
  /// Returns the object to its pool, or destroys it if the pool already holds `cap` objects.
  void UnspawnUI(const std::string& key, Ref<SceneObject> object, int cap);
  /// Unused by this game.
  void PrewarmUI(const std::string& key, int count);

  // --- Views of the board, defined in AssetSystem.MergeItems.cpp -------------------------------

  // Functions for the pooled views of items on the board. Each item template has its own pool.
  // `SpawnMergeItem` takes a view from the pool, or creates one if the pool is empty. A view from the pool is
  // inactive until the caller activates it. If an item has no template, its view shows a wrapped present.
  Ref<MergeItem> SpawnMergeItem(const std::string& templateName, Ref<Node> parent);
  /// Like `SpawnMergeItem`, but passes the view to the callback: immediately if it comes from the pool,
  /// otherwise in a later frame. If the view can't be created, the callback isn't called.
  void SpawnMergeItemAsync(const std::string& templateName, Ref<Node> parent,
                           std::function<void(Ref<MergeItem>)> callback);
  /// Returns the view to its pool, or destroys it if `cycle` is false.
  void UnspawnMergeItem(Ref<MergeItem> view, bool cycle);
  Ref<MergeItem> CreatePoolMergeItem(const std::string& templateName);
  /// Creates views for the items of the saved main board, so that the board opens without a delay.
  void InitMergeItemOnLoading();

  Ref<BubbleItem> SpawnBubbleItem(Ref<Node> parent);
  void UnspawnBubbleItem(Ref<BubbleItem> view);

 private:
  /// A returned view is pooled if its pool holds at most this many views. Otherwise, it is destroyed.
  static constexpr size_t maxCycleCount = 5;

  /// Removes the first object from the pool and returns it; null if the pool is empty. Skips objects that
  /// were destroyed.
  template <class T>
  static Ref<T> TakeFrom(std::vector<Ref<T>>& pool);
  /// Creates a view that contains `picture`, an instance of the item's template.
  static Ref<MergeItem> BuildMergeItem(const std::string& templateName, Ref<SceneObject> picture,
                                       Ref<Node> parent);
  Ref<MergeItem> TakeMergeItem(const std::string& templateName, Ref<Node> parent);

  OrderedMap<std::string, std::vector<Ref<SceneObject>>> sceneObjectPoolDict;
  OrderedMap<std::string, std::vector<Ref<MergeItem>>> mergeItemPoolDict;
  std::vector<Ref<BubbleItem>> BubbleItemPoolQueue;

  static inline RunState<AssetSystem> instance_;
};

/// Releases its object as an instance of the asset system when the object is destroyed. Unused by this game.
class SelfReleaseInstance : public Component {
 public:
  void OnDispose() override { Assets::ReleaseInstance(&Object()); }
};

}  // namespace tansy

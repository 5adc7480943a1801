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

/// The game's one way to its assets, with pools for what comes and goes all the time: short
/// effects, and the views of items and bubbles on the board. What waits in a pool is inactive
/// and lies under the panel system's "PoolRoot".
class AssetSystem : public Osprey::Addressable::AddressableSystem {
 public:
  static AssetSystem& Instance() { return *instance_; }

  using AddressableSystem::Instantiate;
  Ref<SceneObject> Instantiate(const std::string& name, Ref<Node> parent, Vec3 localPosition,
                               Vec3 localAngles, Vec3 localScale) const;
  void DestorySceneObject(const std::string& name, Ref<SceneObject> object) const;

  // Effects and other short-lived objects, by template. They come active.
  Ref<SceneObject> SpawnUI(const std::string& key, Ref<Node> parent);
  /// Keeps at most `cap` of the template.
  void UnspawnUI(const std::string& key, Ref<SceneObject> object, int cap);
  void PrewarmUI(const std::string& key, int count);

  // --- Defined in the board, whose views these are: AssetSystem.MergeItems.cpp -----------------

  // Views of items, by the item's template. A view from the pool comes inactive, a new one active.
  Ref<MergeItem> SpawnMergeItem(const std::string& templateName, Ref<Node> parent);
  /// Never calls back when there is no such template.
  void SpawnMergeItemAsync(const std::string& templateName, Ref<Node> parent,
                           std::function<void(Ref<MergeItem>)> callback);
  /// Without `cycle` the view goes for good.
  void UnspawnMergeItem(Ref<MergeItem> view, bool cycle);
  Ref<MergeItem> CreatePoolMergeItem(const std::string& templateName);
  /// Makes views for what stands on the saved main board, so that it opens without a pause.
  void InitMergeItemOnLoading();

  Ref<BubbleItem> SpawnBubbleItem(Ref<Node> parent);
  void UnspawnBubbleItem(Ref<BubbleItem> view);

 private:
  /// A queue takes one more while it holds this many.
  static constexpr size_t maxCycleCount = 5;

  /// The next pooled one that still exists, out of the queue.
  template <class T>
  static Ref<T> TakeFrom(std::vector<Ref<T>>& pool);
  /// The view with its picture inside.
  static Ref<MergeItem> BuildMergeItem(const std::string& templateName, Ref<SceneObject> picture,
                                       Ref<Node> parent);
  Ref<MergeItem> TakeMergeItem(const std::string& templateName, Ref<Node> parent);

  OrderedMap<std::string, std::vector<Ref<SceneObject>>> sceneObjectPoolDict;
  OrderedMap<std::string, std::vector<Ref<MergeItem>>> mergeItemPoolDict;
  std::vector<Ref<BubbleItem>> BubbleItemPoolQueue;

  static inline RunState<AssetSystem> instance_;
};

}  // namespace tansy

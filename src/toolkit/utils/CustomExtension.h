#pragma once

#include <algorithm>
#include <random>
#include <string>
#include <string_view>

#include "base/RunState.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// A random source for each thread, made when the thread first asks for it. The game itself draws from
/// `Random`, which only the main thread may use.
class ThreadSafeRandom {
 public:
  struct Generator : std::mt19937 {
    using std::mt19937::mt19937;
    /// 0 up to and without `below`.
    int Next(int below) { return std::uniform_int_distribution(0, below - 1)(*this); }
  };
  static Generator& ThisThreadsRandom();
};

/// Draws and shuffles, and short ways to change how a whole branch of objects
/// looks: skeletal animations, sprites, particles.
class CustomExtension {
 public:
  template <class List>
  static void RandomShuffle(List& list) {
    std::ranges::shuffle(list, ThreadSafeRandom::ThisThreadsRandom());
  }
  /// 0 at the first call, 0 or 1 at the second, and so on.
  static int GetRandomInt();

  /// Concerns the first skeletal animation and the first sprite of the branch.
  static void SetSortingLayer(Ref<SceneObject> target, std::string_view sName);
  static void SetSortingLayer(Ref<Component> target, std::string_view sName);
  /// Concerns the first skeletal animation only; sprites keep their order.
  static void SetSortingOrder(Ref<SceneObject> target, int order);
  static std::string GetSortingLayer(Ref<SceneObject> target);

  /// For every skeletal animation of the branch; an empty name leaves skin or animation.
  static void InitSkeletalAnim(Ref<SceneObject> go, const std::string& skinName, const std::string& animName,
                               bool loop);
  /// Shows the animation in the same frame, from a time on.
  static void ShowSkeletalAnim(Ref<SceneObject> go, const std::string& animName, bool loop, float startTime);

  static void PlayParticle(Ref<SceneObject> target);
  static void StopParticle(Ref<SceneObject> target);

  /// The opacity of a whole branch. The topmost canvas group of each branch takes
  /// it, and groups below that one are left alone.
  static void SetAlpha(Ref<SceneObject> go, float alpha) { SetSceneObjectAlpha(go, alpha, false); }
  static void SetSceneObjectAlpha(Ref<SceneObject> go, float alpha, bool ignoreCanvasGroup);

 private:
  static inline RunState<int> _flag;
};

}  // namespace tansy

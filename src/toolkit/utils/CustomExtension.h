#pragma once

#include <algorithm>
#include <random>
#include <string>
#include <string_view>

#include "base/RunState.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// A random generator for each thread, created on first use. The game itself uses `Random`, which only works
/// on the main thread. Unused by this game.
class ThreadSafeRandom {
 public:
  struct Generator : std::mt19937 {
    using std::mt19937::mt19937;
    /// Returns a random number from 0 to `below` - 1.
    int Next(int below) { return std::uniform_int_distribution(0, below - 1)(*this); }
  };
  static Generator& ThisThreadsRandom();
};

/// Functions that change the look of an object and all its descendants: their skeletal animations, sprites
/// and particles. Also has functions for random numbers.
class CustomExtension {
 public:
  template <class List>
  static void RandomShuffle(List& list) {
    std::ranges::shuffle(list, ThreadSafeRandom::ThisThreadsRandom());
  }
  /// Returns a random number from 0 to the number of previous calls, inclusive. Unused by this game.
  static int GetRandomInt();

  /// Sets the sorting layer of the first skeletal animation and of the first sprite that are found on the
  /// object or its descendants.
  static void SetSortingLayer(Ref<SceneObject> target, std::string_view sName);
  static void SetSortingLayer(Ref<Component> target, std::string_view sName);
  /// Sets the sorting order of the first skeletal animation that is found on the object or its descendants.
  /// Sprites keep their order.
  static void SetSortingOrder(Ref<SceneObject> target, int order);
  /// Unused by this game.
  static std::string GetSortingLayer(Ref<SceneObject> target);

  /// Sets the skin and the animation of every skeletal animation on the object and its descendants, except
  /// inactive ones. An empty name keeps the current skin or animation. Unused by this game.
  static void InitSkeletalAnim(Ref<SceneObject> go, const std::string& skinName, const std::string& animName,
                               bool loop);
  /// Plays an animation on the object and its descendants, except inactive ones, and skips its first
  /// `startTime` seconds. The pose at that time is shown in the same frame.
  static void ShowSkeletalAnim(Ref<SceneObject> go, const std::string& animName, bool loop, float startTime);

  static void PlayParticle(Ref<SceneObject> target);
  static void StopParticle(Ref<SceneObject> target);

  /// Sets the alpha of all skeletal animations, sprites and world texts on the object and its descendants,
  /// and of the topmost canvas groups. A canvas group inside another one keeps its alpha. To leave out all
  /// canvas groups, call `SetSceneObjectAlpha` with `ignoreCanvasGroup`.
  static void SetAlpha(Ref<SceneObject> go, float alpha) { SetSceneObjectAlpha(go, alpha, false); }
  static void SetSceneObjectAlpha(Ref<SceneObject> go, float alpha, bool ignoreCanvasGroup);

 private:
  static inline RunState<int> _flag;
};

}  // namespace tansy

#pragma once

#include <algorithm>
#include <random>
#include <string>
#include <string_view>

#include "base/RunState.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// A random source for each thread, created on first use. The game itself draws
/// from `Random`, which only the main thread may use. Unused by this game.
class ThreadSafeRandom {
 public:
  struct Generator : std::mt19937 {
    using std::mt19937::mt19937;
    /// Returns a number from 0 to `below` - 1.
    int Next(int below) { return std::uniform_int_distribution(0, below - 1)(*this); }
  };
  static Generator& ThisThreadsRandom();
};

/// Random draws, and functions that change the look of a whole branch of
/// objects: its skeletal animations, sprites and particles.
class CustomExtension {
 public:
  template <class List>
  static void RandomShuffle(List& list) {
    std::ranges::shuffle(list, ThreadSafeRandom::ThisThreadsRandom());
  }
  /// Returns 0 at the first call, 0 or 1 at the second, and so on. Unused by this game.
  static int GetRandomInt();

  /// Changes the first skeletal animation and the first sprite in the branch.
  static void SetSortingLayer(Ref<SceneObject> target, std::string_view sName);
  static void SetSortingLayer(Ref<Component> target, std::string_view sName);
  /// Changes only the first skeletal animation in the branch; sprites keep their order.
  static void SetSortingOrder(Ref<SceneObject> target, int order);
  static std::string GetSortingLayer(Ref<SceneObject> target);

  /// Changes every skeletal animation in the branch. An empty name keeps the current skin or animation.
  static void InitSkeletalAnim(Ref<SceneObject> go, const std::string& skinName, const std::string& animName,
                               bool loop);
  /// Starts the animation at `startTime` seconds and shows it in the same frame.
  static void ShowSkeletalAnim(Ref<SceneObject> go, const std::string& animName, bool loop, float startTime);

  static void PlayParticle(Ref<SceneObject> target);
  static void StopParticle(Ref<SceneObject> target);

  /// Sets the opacity of a whole branch. Only its topmost canvas groups are
  /// changed; groups below them are left alone.
  static void SetAlpha(Ref<SceneObject> go, float alpha) { SetSceneObjectAlpha(go, alpha, false); }
  static void SetSceneObjectAlpha(Ref<SceneObject> go, float alpha, bool ignoreCanvasGroup);

 private:
  static inline RunState<int> _flag;
};

}  // namespace tansy

/*
 * Checks two pools that keep copies of objects for reuse. `ObjectPool` is shared and finds
 * templates by name, while `SceneObjectPool` belongs to a scene object and copies its `model`. The
 * tests take copies out, return them late, twice or by way of a destroyed parent, and then check
 * which copies the pools still hand out.
 */
#include "engine/assets/ContentTest.h"
#include "game/shell/assets/ObjectPool.h"
#include "game/shell/assets/PooledObj.h"
#include "game/shell/assets/SceneObjectPool.h"

namespace tansy {
namespace {

class ObjectPoolTest : public ContentTest {
 protected:
  ObjectPoolTest() : ContentTest({{"templates/Leaf.json", "{}"}}) {}

  /// Returns the number of free copies. The template is also a child of the pool, but doesn't count.
  static size_t Waiting() { return ObjectPool::Instance()->GetNode().ChildCount() - 1; }
};

TEST_F(ObjectPoolTest, ReturnedCopiesAreReused) {
  ObjectPool::Preload("Leaf", 2);
  // A second preload of the same name adds nothing, so two copies wait and not nine or eleven.
  ObjectPool::Preload("Leaf", 9);
  Run(0.1f);
  EXPECT_EQ(Waiting(), 2u);

  const Ref<SceneObject> leaf = ObjectPool::GetSceneObject("Leaf");
  EXPECT_TRUE(leaf->ActiveInScene());
  leaf->SetParent(nullptr);
  EXPECT_TRUE(ObjectPool::GetSceneObject("Leaf", true));
  // With `true`, the pool hands out existing copies but makes no new one. Both preloaded copies
  // are in use here, so the result is empty.
  EXPECT_FALSE(ObjectPool::GetSceneObject("Leaf", true));
  ObjectPool::PoolObject(leaf, 0.5f);
  // Returning a copy again during the delay must not store it twice. Otherwise, two callers would
  // later get the same object, which the two requests below would reveal.
  ObjectPool::PoolObject(leaf, 0.5f);
  Run(0.6f);
  EXPECT_FALSE(leaf->ActiveSelf());
  EXPECT_EQ(ObjectPool::GetSceneObject("Leaf", true), leaf);
  EXPECT_FALSE(ObjectPool::GetSceneObject("Leaf", true));
  EXPECT_FALSE(ObjectPool::GetSceneObject("Stone"));

  // Both copies are in use again, so the copy found below must come from the refill.
  ObjectPool::RefillPool();
  Run(0.1f);
  EXPECT_TRUE(ObjectPool::GetSceneObject("Leaf", true));
}

TEST_F(ObjectPoolTest, DestroyingAnObjectReturnsThePooledCopiesBelowIt) {
  ObjectPool::Preload("Leaf", 1);
  Run(0.1f);
  const Ref<SceneObject> tree = Scene::Create("tree"), leaf = ObjectPool::GetSceneObject("Leaf");
  leaf->SetParent(tree);
  const Ref<SceneObject> twig = Scene::Create("twig", tree->GetNode());
  ObjectPool::Instance()->IPoolDestory(tree, 0.2f, false, "");
  Run(0.3f);
  // `twig` is an ordinary object and is destroyed with its parent, but `leaf` belongs to the pool
  // and must be moved out first.
  EXPECT_FALSE(tree || twig);
  ASSERT_TRUE(leaf);
  EXPECT_EQ(ObjectPool::GetSceneObject("Leaf", true), leaf);
  ObjectPool::PoolDestroy(leaf);
  ObjectPool::Reset();
  Run(0.1f);
  // `Reset` removes the template, too, so `Waiting`, which subtracts it, can't be used here.
  EXPECT_EQ(ObjectPool::Instance()->GetNode().ChildCount(), 0u);
}

TEST_F(ObjectPoolTest, ScenePoolSkipsDestroyedCopiesAndCanBeReduced) {
  const Ref<SceneObjectPool> pool = Scene::Create("pool")->Add<SceneObjectPool>();
  pool->model = Scene::Create("leaf")->Add<PooledObj>();
  pool->PreLoad(5);
  EXPECT_EQ(pool->countInactive(), 5);
  const Ref<PooledObj> first = pool->Get(), second = pool->Get();
  EXPECT_TRUE(first->Object().ActiveInScene());
  pool->Release(first);
  pool->Release(first);
  // Two of five copies were taken, which leaves three. The double release adds one, not two.
  EXPECT_EQ(pool->countInactive(), 4);
  first->Object().Destroy();
  EXPECT_FALSE(pool->Get() == first);
  EXPECT_EQ(pool->countActive(), 3);
  pool->RecycleActiveChild();
  // `second` was not released by its user. The pool has taken it back by itself.
  EXPECT_TRUE(second->isInPool);
  pool->CutOff(2);
  EXPECT_EQ(pool->countInactive(), 2);
  // Reducing the pool to zero copies also removes the pool.
  pool->CutOff(0);
  Run(0.1f);
  EXPECT_FALSE(pool);
}

}  // namespace
}  // namespace tansy

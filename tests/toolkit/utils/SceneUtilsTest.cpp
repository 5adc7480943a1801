/*
 * Checks the helpers for scenes, pointer input, single objects and random order on the test
 * engine. The tests of fading and sorting build a chain in which each new object is the child of
 * the one before. They call a helper on the top object and then look at components further down to
 * see how far the call reached. The pointer test taps on a button or on world hits that a callback
 * supplies.
 */
#include <gmock/gmock.h>
#include <thread>

#include "engine/effects/Particles.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/input/PointerEvents.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "support/EngineTest.h"
#include "toolkit/utils/CustomExtension.h"
#include "toolkit/utils/DataUtil.h"
#include "toolkit/utils/EventUtil.h"
#include "toolkit/utils/SingleObject.h"

namespace tansy {

class SceneUtilsTest : public EngineTest {
 protected:
  /// Adds a child to the object that was created last, and adds a component to this child.
  template <class T>
  Ref<T> Below(const char* name) {
    last = Scene::Create(name, last ? Ref<Node>(last->GetNode()) : Ref<Node>());
    return last->Add<T>();
  }
  // Null at the start of a test, so the first object gets no parent. Setting it to null again
  // starts a new chain.
  Ref<SceneObject> last;
};

TEST_F(SceneUtilsTest, SetAlphaFadesTheTopmostGroupAndAllRenderers) {
  const Ref<CanvasGroup> group = Below<CanvasGroup>("root");
  const Ref<SceneObject> root = last;
  const Ref<SpriteRenderer> sprite = Below<SpriteRenderer>("sprite");
  const Ref<CanvasGroup> lowerGroup = Below<CanvasGroup>("lower");
  const Ref<SkeletalAnim> figure = Below<SkeletalAnim>("figure");
  const Ref<WorldText> text = Below<WorldText>("text");
  const Ref<Particles> particles = Below<Particles>("particles");
  // The chain is root, sprite, lower, figure, text, particles. Only the upper one of the two
  // groups fades, and the particles keep their alpha.
  CustomExtension::SetAlpha(root, 0.5f);
  EXPECT_THAT((std::vector{group->Alpha(), sprite->Alpha(), figure->Alpha(), text->Alpha()}),
              testing::Each(0.5f));
  EXPECT_THAT((std::vector{lowerGroup->Alpha(), particles->Alpha()}), testing::Each(1.0f));
  CustomExtension::SetSceneObjectAlpha(root, 0.25f, true);
  EXPECT_EQ(group->Alpha(), 0.5f);
  EXPECT_EQ(sprite->Alpha(), 0.25f);
}

TEST_F(SceneUtilsTest, SortingAndEffectsApplyToTheBranch) {
  const Ref<SkeletalAnim> figure = Below<SkeletalAnim>("figure");
  const Ref<SceneObject> root = last;
  const Ref<SpriteRenderer> sprite = Below<SpriteRenderer>("sprite");
  CustomExtension::SetSortingLayer(root, "Tutor");
  // The layer reaches the sprite below, but the order is set on the top object alone, so the
  // sprite keeps 0.
  CustomExtension::SetSortingOrder(root, 7);
  EXPECT_EQ(CustomExtension::GetSortingLayer(root) + sprite->SortingLayer(), "TutorTutor");
  EXPECT_EQ(figure->SortingOrder(), 7);
  EXPECT_EQ(sprite->SortingOrder(), 0);
  EXPECT_EQ(CustomExtension::GetSortingLayer(sprite->Object()), "");

  const Ref<Particles> particles = Below<Particles>("particles");
  CustomExtension::StopParticle(root);
  EXPECT_FALSE(particles->IsEmitting());
  CustomExtension::PlayParticle(root);
  EXPECT_TRUE(particles->IsEmitting() && particles->IsPlaying());

  CustomExtension::ShowSkeletalAnim(root, "walk", true, 0.1f);
  EXPECT_EQ(figure->CurrentAnimation(), "walk");
  CustomExtension::InitSkeletalAnim(root, "winter", "", false);
  EXPECT_EQ(figure->Skin() + " " + figure->CurrentAnimation(), "winter walk");

  // If the object is null, these functions do nothing.
  CustomExtension::SetAlpha(nullptr, 1);
  CustomExtension::PlayParticle(nullptr);
  CustomExtension::SetSortingLayer(Ref<Component>(), "Tutor");
}

TEST_F(SceneUtilsTest, PointerIsFoundOverTheInterfaceOrACollider) {
  const Ref<SceneObject> canvas = Scene::Create("canvas");
  canvas->MakeRect();
  canvas->Add<Canvas>();
  const Ref<SceneObject> button = Scene::Create("button", canvas->GetNode());
  button->Add<Image>();
  const Ref<SceneObject> house = Scene::Create("house"), hill = Scene::Create("hill");
  Frame();
  Tap("button");
  EXPECT_TRUE(EventUtil::IsPointerOverEventSystem());
  EXPECT_FALSE(EventUtil::CheckMouseHit2D(house));
  // Taps with x below 50 hit both objects. The house comes second but has the smaller number, and
  // it alone must count as hit, so taking the first entry would be wrong. The callback holds the
  // two locals by reference and may run only while they exist.
  PointerEvents::SetWorldHits([&](const Camera&, Vec2 pixel) {
    return pixel.x < 50 ? std::vector<WorldHit>{{hill, 9}, {house, 2}} : std::vector<WorldHit>();
  });
  Tap(Vec2(10, 10));
  EXPECT_FALSE(EventUtil::IsPointerOverEventSystem());
  EXPECT_TRUE(EventUtil::CheckMouseHit2D(house));
  EXPECT_FALSE(EventUtil::CheckMouseHit2D(hill) || EventUtil::CheckMouseHit2D(nullptr));
}

TEST_F(SceneUtilsTest, GetFindsANewObjectAfterTheOldOneIsDestroyed) {
  EXPECT_FALSE(SingleObject::Get<Particles>());
  const Ref<Particles> first = Below<Particles>("first");
  EXPECT_EQ(SingleObject::Get<Particles>(), first);
  first->Object().DestroyNow();
  // `last` still refers to the destroyed object, which can't be the parent of the next one.
  last = nullptr;
  const Ref<Particles> second = Below<Particles>("second");
  EXPECT_EQ(SingleObject::Get<Particles>(), second);
}

TEST_F(SceneUtilsTest, ShufflesKeepAllElements) {
  std::vector<int> list{0, 1, 2, 3, 4, 5, 6, 7, 8, 9};
  // Both bounds are included: 3 and 6 cover four elements, and the elements around them must stay
  // in place.
  for (int i = 0; i < 100; ++i) DataUtil::ShuffleList(list, 3, 6);
  EXPECT_THAT(std::vector(list.begin(), list.begin() + 3), testing::ElementsAre(0, 1, 2));
  EXPECT_THAT(std::vector(list.begin() + 3, list.begin() + 7), testing::UnorderedElementsAre(3, 4, 5, 6));
  // The end lies past the list and is limited to it. Only index 9 is left to shuffle, so the last
  // element stays.
  DataUtil::ShuffleList(list, 9, 99);
  EXPECT_EQ(list.back(), 9);
  CustomExtension::RandomShuffle(list);
  EXPECT_THAT(list, testing::UnorderedElementsAre(0, 1, 2, 3, 4, 5, 6, 7, 8, 9));
  EXPECT_EQ(CustomExtension::GetRandomInt(), 0);
  // The bound grows by one with each call: the second call here gives less than 2, the third less
  // than 3. A call added in between would upset this count.
  for (int i = 2; i < 20; ++i) EXPECT_LT(CustomExtension::GetRandomInt(), i);
  const ThreadSafeRandom::Generator* others = nullptr;
  std::thread([&others] { others = &ThreadSafeRandom::ThisThreadsRandom(); }).join();
  // Only the addresses are compared. The other generator may be gone once its thread has ended, so
  // it mustn't be used here.
  EXPECT_NE(others, &ThreadSafeRandom::ThisThreadsRandom());
}

}  // namespace tansy

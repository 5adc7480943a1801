/*
 * Checks that UIManager keeps one widget per type and sorts the kept widgets into layers below the
 * canvas. The widgets are made under the "UI" object, handed to the manager, and then found again
 * by their type or by their path in the scene.
 */
#include "engine/ui/Canvas.h"
#include "game/widgets/legacy/UIManager.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

// Each pair of arguments is a type of its own, and the manager tells widgets apart by type. This
// gives a widget that lasts only as long as the layers, and a global one.
template <UIHolderType Layer, bool IsGlobal>
class SharedWidget : public UICacheInfo {
 public:
  UIHolderType HolderType() const override { return Layer; }
  bool GlobalCache() const override { return IsGlobal; }
};
using MapWidget = SharedWidget<UIHolderType::MapUI, false>;
using TopWidget = SharedWidget<UIHolderType::Info, true>;

class UIManagerTest : public EngineTest {
 protected:
  template <class T>
  static Ref<T> Make(const std::string& name) {
    return Scene::Create(name, Scene::Find("UI")->GetNode())->Add<T>();
  }

  Ref<Canvas> canvas_ = Scene::Create("UI")->Add<Canvas>();
  UIManager& manager_ = *UIManager::Instance();
};

TEST_F(UIManagerTest, OnlyOneWidgetOfEachTypeIsKept) {
  const Ref<MapWidget> first = Make<MapWidget>("first");
  EXPECT_FALSE(manager_.GetCacheSceneObject<MapWidget>());
  EXPECT_TRUE(manager_.AddCacheSceneObject(first));
  EXPECT_FALSE(manager_.AddCacheSceneObject(Make<MapWidget>("second")));
  // The manager destroys the widget it refused. The object leaves the scene with the next frame.
  Frame();
  EXPECT_FALSE(Scene::Find("UI/second"));
  EXPECT_EQ(manager_.GetCacheSceneObject<MapWidget>(), first);

  // Once the first widget is destroyed, another widget of the same type can be added.
  first->Object().Destroy();
  // No frame has passed since `Destroy`, so the manager must already treat the first widget as
  // gone.
  EXPECT_TRUE(manager_.AddCacheSceneObject(Make<MapWidget>("third")));
  manager_.RemoveCacheSceneObject<MapWidget>();
  Frame();
  EXPECT_FALSE(Scene::Find("UI/third"));
}

TEST_F(UIManagerTest, CachedWidgetsMoveIntoTheirLayers) {
  const Ref<MapWidget> map = Make<MapWidget>("map");
  const Ref<TopWidget> top = Make<TopWidget>("top");
  manager_.AddCacheSceneObject(map);
  manager_.AddCacheSceneObject(top);
  // Until the layers are created, a kept widget stays where it was made.
  EXPECT_EQ(map->Object().Path(), "UI/map");

  manager_.CreateUIHierarchy();
  EXPECT_EQ(map->Object().Path(), "UI/MapUI/map");
  EXPECT_EQ(top->Object().Path(), "UI/ChatAndCutScene/top");
  EXPECT_EQ(manager_.GetHolderByType(UIHolderType::MapUI)->Size(), canvas_->GetRect()->Size());
  EXPECT_EQ(manager_.GetHolderByType(UIHolderType::MapUI)->Index(), 1u);

  // Only the global widget outlives the layers: it moves to the manager's own object and stays in
  // the cache. The map widget and the holders are dropped.
  manager_.ResetUIHierarchy();
  EXPECT_EQ(top->Object().Path(), "UIManager/top");
  EXPECT_EQ(manager_.GetCacheSceneObject<TopWidget>(), top);
  EXPECT_FALSE(manager_.GetCacheSceneObject<MapWidget>());
  EXPECT_FALSE(manager_.GetHolderByType(UIHolderType::MapUI));
}

}  // namespace
}  // namespace tansy

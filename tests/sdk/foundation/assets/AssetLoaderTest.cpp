/*
 * Tests how assets are found by full key or short name, how long they stay loaded and which error
 * a failed request reports. The fixture puts a small set of content files in place, some of which
 * share a name on purpose. `Tell` waits for a promise and writes its outcome to `happened`, so
 * that a test can compare all outcomes in order at its end. Most tests use the static functions of
 * `Loader`, and the last one uses the callbacks and handles of `AddressableSystem`.
 */
#include <gmock/gmock.h>

#include "engine/assets/ContentTest.h"
#include "sdk/foundation/assets/AssetLoaderService.h"
#include "sdk/foundation/assets/SelfReleaseInstance.h"
#include "sdk/foundation/assets/SystemHostEvent.h"

namespace tansy::Osprey::Addressable {
namespace {

using ::testing::ElementsAre;
using Loader = AssetLoaderService;

// A full key is "Assets/" followed by the path in the content list. The ending can differ:
// `templates/UIPanel_Store.json` has a key that ends in ".prefab".
const std::string Panel = "Assets/templates/UIPanel_Store.prefab";
const std::string Note1 = "Assets/data/a/Note.txt";

class AssetLoaderTest : public ContentTest {
 protected:
  // Two texts are called "Note", a text has the name of the panel template, and "Sun" is both a
  // template and a sprite in the atlas. The tests below depend on these clashes.
  AssetLoaderTest()
      : ContentTest({{"templates/UIPanel_Store.json", "{}"},
                     {"templates/Sun.json", "{}"},
                     {"templates/Resources/Built.json", "{}"},
                     {"data/a/Note.txt", "first"},
                     {"data/b/Note.txt", "second"},
                     {"data/UIPanel_Store.txt", "not the panel"},
                     {"data/Resources/Terms.txt", "built in"},
                     {"atlases/Sky.json", R"({"Sun": "🌞", "Moon": "🌛"})"}}) {}

  // The names are collected by a routine, so frames must pass before short names can be used.
  // `collectsSprites` gives the sprites in atlases short names as well.
  void Init(bool collectsSprites = false) {
    SystemHostEvent::Instance()->Start(Loader::Instance.InitSystem(collectsSprites));
    Run(0.1f);
  }
  // Notes the name of the result, "nothing" for a null result, or the error's message. Because
  // frames run before it returns, the notes of successive calls keep the order of the calls.
  template <class T>
  void Tell(const Promises::PromiseRef<T>& promise) {
    promise->Then([this](const T& result) { Note(result ? NameOf(result) : "nothing"); },
                  [this](const Error& error) { Note(error.Message()); });
    Run(0.1f);
  }
  // These overloads let `Tell` handle objects and texts alike: an object is noted by its name, a
  // text asset by its content.
  static std::string NameOf(const Ref<SceneObject>& object) { return object->Name(); }
  static std::string NameOf(const std::shared_ptr<const TextAsset>& asset) { return asset->text; }
};

TEST_F(AssetLoaderTest, ShortNamesPreferTemplatesThenTheLastAsset) {
  // Until `Init` has collected the names of all assets, only built-in resources are found.
  Tell(Loader::GetTextAssetAsync("Terms"));
  // Nothing but `Terms` lies in a `Resources` folder among the texts, so this request is rejected.
  // The error speaks of a sprite although a text was requested.
  Tell(Loader::GetTextAssetAsync("Note"));
  EXPECT_FALSE(Loader::InstantiatePrefab("UIPanel_Store", nullptr));
  Init();
  Tell(Loader::GetTextAssetAsync("Note"));
  // After `Init`, "Note" leads to `data/b/Note.txt`, because the later of two assets with the same
  // short name wins.
  EXPECT_THAT(happened, ElementsAre("built in", "LoadFromResource sprite not existed!", "second"));
  // The object is named after its full key, which also shows that the template was preferred to
  // `data/UIPanel_Store.txt`.
  EXPECT_EQ(Loader::InstantiatePrefab("UIPanel_Store", nullptr)->Name(), Panel);
  EXPECT_EQ(Loader::InstantiatePrefab("Built", nullptr, true)->Name(), "Built(Clone)");
  EXPECT_FALSE(Loader::InstantiatePrefab("Nowhere", nullptr));
}

TEST_F(AssetLoaderTest, AtlasSpritesHaveShortNamesUnlessATemplateHasThem) {
  Init(true);
  const auto known = [](const std::string& name) {
    const auto sprite = Loader::GetScriptObjectAsync<Sprite>(name);
    return sprite;
  };
  // Both requests are only started here. Their results are read after frames have run.
  const auto moon = known("Moon");
  const auto sun = known("Sun");
  Run(0.1f);
  EXPECT_EQ(moon->Result()->texture->Name(), "🌛");
  EXPECT_TRUE(sun->Result() == nullptr) << "The short name must belong to the template, not to the sprite.";
}

TEST_F(AssetLoaderTest, AssetStaysLoadedUntilEveryHolderReleasedIt) {
  // A weak pointer doesn't keep the asset loaded, so `expired` tells whether the loader has let go
  // of it.
  const std::weak_ptr<const TextAsset> asset = Loader::LoadAssetFromKey<TextAsset>(Note1);
  ASSERT_FALSE(asset.expired());
  EXPECT_EQ(Loader::LoadAssetFromKey<TextAsset>(Note1), asset.lock());
  // A request with the wrong type returns null and must not count as a holder. Otherwise the third
  // release below wouldn't be the last one.
  EXPECT_FALSE(Loader::LoadAssetFromKey<Sprite>(Note1)) << "An asset of another type was returned.";
  Tell(Loader::LoadAssetAsyncFromKey<TextAsset>(Note1));
  // Three loads succeeded above, so the third release returns true and a fourth finds nothing to
  // release. The values in braces are evaluated from left to right, so each `expired` sees the
  // state after the releases before it.
  EXPECT_THAT(std::vector({Loader::Release(Note1), Loader::Release(Note1), asset.expired(),
                           Loader::Release(Note1), asset.expired(), Loader::Release(Note1)}),
              ElementsAre(false, false, false, true, true, false));

  // An asset that was loaded twice must also be released twice. `Release` finds it by its short name, too.
  Init();
  // No asset has this key, so the promise is rejected. The two requests for `last` overlap and
  // yield the same asset, but each of them counts as a holder.
  const auto one = Loader::LoadAssetAsyncFromKey<TextAsset>(Note1 + "x");
  const std::string last = "Assets/data/b/Note.txt";
  const auto two = Loader::LoadAssetAsyncFromKey<TextAsset>(last);
  const auto three = Loader::LoadAssetAsyncFromKey<TextAsset>(last);
  Run(0.1f);
  EXPECT_EQ(one->State(), Promises::Statuses::Rejected);
  EXPECT_EQ(two->Result(), three->Result());
  EXPECT_FALSE(Loader::Release("Note"));
  EXPECT_TRUE(Loader::Release("Note"));
  EXPECT_FALSE(Loader::Release(""));

  // An asset can be loaded again after `ReleaseAsset` was called with it.
  Loader::ReleaseAsset(Loader::LoadAssetFromKey<TextAsset>(Note1));
  // The asset itself was passed to `ReleaseAsset` here, not its key.
  EXPECT_TRUE(Loader::LoadAssetFromKey<TextAsset>(Note1));
}

TEST_F(AssetLoaderTest, ClonesHoldTheirTemplateUntilDestroyed) {
  // The third argument says that the name is a full key. This object and the one made next each
  // hold the template.
  const Ref<SceneObject> first = Loader::Instantiate(Panel, nullptr, true);
  Tell(Loader::InstantiateAsync(Panel, nullptr, true));
  EXPECT_THAT(happened, ElementsAre("UIPanel_Store(Clone)"));
  // `Tell` notes just the name, so the new object is fetched as the last root of the scene.
  const Ref<SceneObject> second = Scene::Roots().back();
  EXPECT_EQ(second->Name(), first->Name());
  // Destroying the first clone gives up its hold at once, which makes the second clone the last
  // holder.
  first->DestroyNow();
  EXPECT_TRUE(second->Get<SelfReleaseInstance>()->Release())
      << "The last instance must release the template.";
  // An instance gives up its hold only once. After that, the loader has nothing left to release
  // for this key either.
  EXPECT_FALSE(second->Get<SelfReleaseInstance>()->Release());
  EXPECT_FALSE(Loader::Release(Panel));
}

TEST_F(AssetLoaderTest, FailedInstantiationsRejectTheirPromiseWithAReason) {
  const Ref<SceneObject> parent = Scene::Create("Parent");
  Tell(Loader::InstantiateAsync("", nullptr));
  Tell(Loader::InstantiateAsync("Nowhere", nullptr));
  Tell(Loader::InstantiatePrefabAsync("Nowhere", nullptr));
  // This request succeeds between the failing ones. Without the third argument, the object's name
  // has no "(Clone)" at its end.
  Tell(Loader::InstantiateAsync(Panel, parent->GetNode()));
  EXPECT_EQ(parent->GetNode().Child(0)->Name(), "UIPanel_Store");
  // The parent is destroyed after the request has started but before its promise settles. The
  // promise must then be rejected, although the template exists, whether the name is used as a key
  // or not.
  for (const bool isUseKey : {false, true}) {
    const Ref<SceneObject> gone = Scene::Create("Gone");
    const auto late = Loader::InstantiateAsync(Panel, gone->GetNode(), isUseKey);
    gone->DestroyNow();
    Tell(late);
  }
  EXPECT_THAT(happened, ElementsAre("InstantiateAsync prefabName Empty!",
                                    "InstantiateAsync prefab Find not!prefabName:Nowhere",
                                    "InstantiatePrefab prefab not existed!", "UIPanel_Store",
                                    "InstantiateAsync prefab Find not!prefabName:" + Panel,
                                    "InstantiateAsync prefab Find not!prefabName:" + Panel));
}

TEST_F(AssetLoaderTest, AddressableSystemLoadsByKey) {
  AddressableSystem& system = AddressableSystem::Instance;
  // Makes a callback without arguments that notes a fixed text. It serves as the failure callback
  // below.
  const auto noted = [this](const std::string& what) { return [this, what] { Note(what); }; };
  const auto text = [this](const std::shared_ptr<const TextAsset>& asset) { Note(asset->text); };
  // Short names are found here without a call of `Init`. A sprite is addressed by its atlas, with
  // its own name in brackets.
  EXPECT_TRUE(system.ContainsKey("UIPanel_Store"));
  EXPECT_TRUE(system.ContainsKey("Sky[Sun]"));
  EXPECT_FALSE(system.ContainsKey("Sky[Star]"));
  system.ContainsKeyAsync("Nowhere", [this](bool has) { Note(has ? "there" : "not there"); });
  const AssetHandle handle = system.LoadAsset<TextAsset>("Note", text, noted("failed"));
  system.LoadAsset<TextAsset>("Nowhere", text, noted("failed"));
  system.LoadAssetAsync<TextAsset>("Terms", text, noted("failed"));
  // Only the two calls of `LoadAsset` have reported so far. The asynchronous ones need frames and
  // appear in the second comparison.
  EXPECT_THAT(happened, ElementsAre("second", "failed"));
  EXPECT_TRUE(handle->IsValid());
  // A handle may be released twice, and null is accepted too.
  system.Release(handle);
  system.Release(handle);
  system.Release(nullptr);
  EXPECT_FALSE(handle->IsValid());

  EXPECT_FALSE(system.InstantiateAsync("", nullptr));
  EXPECT_FALSE(system.Instantiate(""));
  system.InstantiateAsync("UIPanel_Store", nullptr,
                          [this](const Ref<SceneObject>& made) { Note(made->Name()); });
  Run(0.1f);
  EXPECT_THAT(happened, ElementsAre("second", "failed", "not there", "built in", "UIPanel_Store"));
  const Ref<SceneObject> panel = Object("UIPanel_Store");
  // Releasing this instance also destroys its object.
  EXPECT_TRUE(panel->Get<SelfReleaseInstance>()->Release());
  EXPECT_TRUE(panel->IsDestroyed());
}

}  // namespace
}  // namespace tansy::Osprey::Addressable

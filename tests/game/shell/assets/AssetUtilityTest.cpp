/*
 * Checks how short names are turned into templates, cutscenes, curves and icons. The fixture
 * supplies a small set of files, so each lookup either hits one of them or shows what happens when
 * a name has no file. Sprites are compared by name through `NameOf`, which also gives a missing
 * sprite a readable value.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/effects/Particles.h"
#include "engine/graphics/Texture.h"
#include "game/shell/assets/AssetUtility.h"
#include "game/shell/assets/CharacterHeadIconCollection.h"
#include "game/story/cutscenes/Cutscene.h"
#include "game/widgets/effects/CurveTemplate.h"

namespace tansy {
namespace {

std::string Picture() { return Texture(8, 8, {255, 0, 0, 255}).EncodePng(); }

class AssetUtilityTest : public ContentTest {
 protected:
  // Each pair is a path and the content of that file. The portrait "Avata0" has no picture of its
  // own name, but a template that refers to "Gold".
  AssetUtilityTest()
      : ContentTest({{"templates/Effects/Burst.json", R"({"Particles": {}})"},
                     {"templates/curvetemplate/fly.json", R"({"CurveTemplate": {}})"},
                     {"templates/cutscenes/Rain.json", R"({"Cutscene": {}})"},
                     {"templates/IconPrefabs/Avata0.json", R"({"Image": "Gold"})"},
                     {"pictures/Icons/Gold.png", Picture()},
                     {"pictures/Icons/PropSpoon.png", Picture()}}) {}

  static std::string NameOf(const AssetUtility::SpriteRef& sprite) { return sprite ? sprite->name : "none"; }
};

TEST_F(AssetUtilityTest, TemplatesAreFoundByTheirShortNames) {
  const Ref<SceneObject> shared = AssetUtility::InstantiatePrefab("Effects/Burst", false);
  const Ref<SceneObject> copy = AssetUtility::InstantiatePrefab("Effects/Burst");
  // With `false`, repeated calls return the same shared object. Without it, the caller gets a
  // separate copy, which can be destroyed without harm to the shared one.
  EXPECT_EQ(shared, AssetUtility::InstantiatePrefab("Effects/Burst", false));
  EXPECT_FALSE(shared == copy);
  EXPECT_TRUE(copy->Get<Particles>()->IsPlaying());
  AssetUtility::PoolDestroy(copy, 0.5f);
  // The copy has a delay of 0.5 s, so it must still exist after 0.4 s and be gone after 0.6 s. A
  // reference to a destroyed object then tests as false.
  Run(0.4f);
  EXPECT_FALSE(copy->IsDestroyed());
  Run(0.2f);
  EXPECT_FALSE(copy);

  EXPECT_TRUE(AssetUtility::GetCutscene("Rain"));
  EXPECT_EQ(AssetUtility::CreateCurveTemplate("fly")->Name(), "fly");
  // An empty or unknown name gives an empty result, which callers have to check.
  EXPECT_FALSE(AssetUtility::InstantiatePrefab(""));
  EXPECT_FALSE(AssetUtility::GetCutscene("Snow"));
  EXPECT_FALSE(AssetUtility::CreateCurveTemplate("swim"));
}

TEST_F(AssetUtilityTest, IconsOfRewardsAndPortraitsAreFoundByName) {
  EXPECT_EQ(NameOf(AssetUtility::CreateSystemItem("Diamond-x")), "Gold");
  // The name of the picture is made by joining both parts without the hyphen. "Diamond-x" above
  // leads to the icon "Gold" instead, whatever follows the hyphen.
  EXPECT_EQ(NameOf(AssetUtility::CreateSystemItem("Prop-Spoon")), "PropSpoon");
  EXPECT_EQ(NameOf(AssetUtility::CreateSystemItem("Star-x")), "none");
  EXPECT_EQ(NameOf(AssetUtility::CreateSystemItem("Skin-Bench_1")), "none");
  EXPECT_EQ(NameOf(AssetUtility::CreateIconImage("Avata0")), "Gold");
  EXPECT_EQ(NameOf(AssetUtility::CreateIconImage("Avata9")), "none");
  // The second name is used when the first one isn't found.
  EXPECT_EQ(NameOf(AssetUtility::CreateIconImage("Avata9", "Avata0")), "Gold");
  // A missing skin is also reported as an error with its full path, so the test has to expect it
  // before the call.
  ExpectError("CreateSkinImage Error: Other/Addon/MapUI/SkinIcons/Bench.png");
  EXPECT_EQ(NameOf(AssetUtility::CreateSkinImage("Bench")), "none");

  const Ref<CharacterHeadIconCollection> heads = Scene::Create("heads")->Add<CharacterHeadIconCollection>();
  heads->headIcons = {AssetUtility::CreateIcon("PropSpoon")};
  heads->headDefaultIcon = AssetUtility::CreateIcon("Gold");
  EXPECT_EQ(NameOf(heads->GetHeadIcon(0, false)), "PropSpoon");
  // The default icon is returned if the flag is set, even though index 0 has an icon, and also if
  // the index is past the end of the list.
  EXPECT_EQ(NameOf(heads->GetHeadIcon(0, true)), "Gold");
  EXPECT_EQ(NameOf(heads->GetHeadIcon(5, false)), "Gold");
}

}  // namespace
}  // namespace tansy

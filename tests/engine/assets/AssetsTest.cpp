/*
 * Runs the engine on a small folder of sound and deliberately faulty files and checks how a key is
 * turned into an asset: which spellings find it, how the requested type picks among assets of the
 * same name, and what a failed load returns and logs. Later tests cover records read from JSON,
 * handles that keep an asset until they are released, and loads that finish in the next frame. The
 * warnings share one log that `Warnings()` empties, so a check on them covers what was logged
 * since the previous call and depends on the order of the loads before it.
 */
#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/audio/AudioClip.h"
#include "engine/ui/Image.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

/// An asset with a map that is built from two lists when the asset is loaded.
struct Prices {
  std::vector<std::string> names;
  std::vector<int> coins;
  std::shared_ptr<const Sprite> sign;
  // Left out of `MEMBERS`, so it isn't a field that the file can fill; `OnAfterLoad` derives it
  // from the two lists.
  OrderedMap<std::string, int> byName;
  void OnAfterLoad() {
    // The shorter list sets the end, so a name without a price or a price without a name is
    // dropped instead of reading past the end of a list.
    for (size_t i = 0; i < std::min(names.size(), coins.size()); ++i) byName.Set(names[i], coins[i]);
  }
  MEMBERS(Prices, names, coins, sign)
};

std::string Picture(int width, int height) { return Texture(width, height, {255, 0, 0, 255}).EncodePng(); }

class AssetsTest : public ContentTest {
 protected:
  // The files must be on disk before the engine gets the folder, so they are passed through the
  // base class's constructor. Several tests share the mistakes in them, such as the pivot "left":
  // correcting one here changes the warnings that those tests expect.
  AssetsTest()
      : ContentTest(
            {{"templates/ui/Coin.json", R"({"size": 50})"},
             {"pictures/ui/Coin.png", Picture(20, 10)},
             {"pictures/ui/Coin.png.json", R"({"border": [1, 2, 3, 4], "pivot": "left"})"},
             {"pictures/Icons/Heart.png", Picture(8, 8)},
             {"pictures/Torn.png", "no picture"},
             {"data/v1.2/net_config.json", R"({"a": 1})"},
             {"data/Prices.json",
              R"({"type": "Prices", "names": ["egg", "milk"], "coins": [3, 5], "sign": "Coin"})"},
             {"data/Torn.json", R"({"names": ["egg"], "coins": ["many"], "sign": "Nowhere", "conis": 3})"},
             {"data/Other.json", R"({"type": "AnimatorData"})"},
             {"atlases/Main.json", R"({"Sun": "🌞", "Half": {"picture": "Coin", "area": [0, 0, 10, 10]}})"},
             {"items/board.json", R"({
                        "Egg_1": "🥚",  // a line with a comment
                        "Icons/Star": "Icons/Heart",
                        "Loop": "Loop",
                        "Big_1": {"size": 300, "Image": "🐘"}})"},
             {"shipped/film.json", "{}"},
             {"device/config.json", "{}"},
             {"styles.json", "{}"}}) {}
};

TEST_F(AssetsTest, AssetsAreFoundByEveryFormOfTheirKey) {
  for (const char* key :
       {"Coin", "Coin.prefab", "ui/Coin.prefab", "templates/ui/Coin", "Assets/templates/ui/Coin.prefab"}) {
    const Ref<SceneObject> made = Assets::Instantiate(key);
    ASSERT_TRUE(made) << key;
    // The object is named after the key as it was passed, not after the file, so the five
    // spellings of one template give five different names.
    EXPECT_EQ(made->Name(), key);
    EXPECT_TRUE(Assets::Has(key)) << key;
  }
  for (const char* key : {"", "oin", "Coin.png", "x/ui/Coin", "../templates/ui/Coin", "/Coin", "Coin.",
                          "Nowhere", "UnknownType"})
    EXPECT_FALSE(Assets::Instantiate(key)) << key;
  // "Coin" is the name of a template and of a picture. The requested type selects one of them.
  EXPECT_EQ(Assets::Load<Texture>("Coin")->Width(), 20);
  // Both sides are pointers, so this also shows that a short key and a full key lead to one shared
  // texture rather than to two equal ones.
  EXPECT_EQ(Assets::Load<Texture>("Icons/Heart"), Assets::Load<Texture>("Assets/pictures/Icons/Heart.png"));
  EXPECT_EQ(Assets::Load<TextAsset>("net_config")->text, R"({"a": 1})");
  EXPECT_EQ(Assets::Load<AudioClip>("Coin"), nullptr);
  // Files that are read by their path are not assets, and neither are the settings files next to the asset
  // folders. An emoji is no asset either, although `Load<Sprite>` accepts it as a key.
  for (const char* key : {"film", "config", "styles", "shipped/film.json", "🥚"})
    EXPECT_FALSE(Assets::Has(key)) << key;
  // The order is part of the check: capitals sort before small letters, so "Icons" precedes "ui".
  // Each entry of board.json has a key of its own, while Coin.png.json has none because it only
  // holds settings of the picture. Torn.png is listed although it can't be decoded, so a key
  // doesn't promise that loading succeeds.
  EXPECT_THAT(
      Assets::Keys(),
      ElementsAre("Assets/atlases/Main.spriteatlas", "Assets/data/Other.json", "Assets/data/Prices.json",
                  "Assets/data/Torn.json", "Assets/data/v1.2/net_config.json", "Assets/items/Big_1.prefab",
                  "Assets/items/Egg_1.prefab", "Assets/items/Icons/Star.prefab", "Assets/items/Loop.prefab",
                  "Assets/pictures/Icons/Heart.png", "Assets/pictures/Torn.png",
                  "Assets/pictures/ui/Coin.png", "Assets/templates/ui/Coin.prefab"));
}

TEST_F(AssetsTest, SpritesComeFromPicturesEmojiItemsAndAtlases) {
  const std::shared_ptr<const Sprite> coin = Assets::Load<Sprite>("Coin");
  EXPECT_EQ(coin->name, "Coin");
  EXPECT_EQ(coin->border, Vec4(1, 2, 3, 4));
  // The unusable pivot is skipped and the sprite keeps its centre, while the border from the same
  // file still applies.
  EXPECT_EQ(coin->pivot, Vec2(0.5f, 0.5f));
  EXPECT_THAT(Warnings(), ElementsAre("pictures/ui/Coin.png, Coin.pivot: \"left\" is no number"));

  EXPECT_EQ(Assets::Load<Sprite>("👩‍🌾")->texture->Name(), "👩‍🌾");
  EXPECT_EQ(Assets::Load<Sprite>("Egg_1")->name, "Egg_1");
  EXPECT_EQ(Assets::Load<Sprite>("Big_1")->texture->Name(), "🐘");
  EXPECT_EQ(Assets::Load<Sprite>("Icons/Star")->texture, Assets::Load<Texture>("Heart"));
  EXPECT_EQ(Assets::Load<Sprite>("Main[Sun]")->texture->Name(), "🌞");
  // The area [0, 0, 10, 10] cuts the left half out of the picture, which is 20 wide and 10 high.
  EXPECT_EQ(Assets::Load<Sprite>("Main[Half]")->Size(), Vec2(10, 10));
  EXPECT_EQ(Assets::Load<SpriteAtlas>("Main")->Copies().front()->name, "Sun(Clone)");
  EXPECT_TRUE(Assets::Has("Main[Sun]"));
  // Keys that match nothing give null without a warning, which the empty log below confirms. Files
  // that are found but can't be used do log one.
  for (const char* key : {"Main[Moon]", "Coin[Sun]", "Main[", "]", "x", "Nowhere"})
    EXPECT_FALSE(Assets::Load<Sprite>(key)) << key;
  EXPECT_THAT(Warnings(), IsEmpty());

  EXPECT_FALSE(Assets::Load<Sprite>("Torn"));
  // The item names itself as its picture, so following the reference would never end. The load
  // stops with null and logs both the loop and the entry that caused it.
  EXPECT_FALSE(Assets::Load<Sprite>("Loop"));
  EXPECT_THAT(Warnings(), ElementsAre("Assets/pictures/Torn.png is no picture.",
                                      "Assets/items/Loop.prefab is made of itself.",
                                      "items/board.json, Loop: \"Loop\" names no Sprite"));
}

TEST_F(AssetsTest, DataAssetsLoadAsRecordsAndSkipWrongFields) {
  const std::shared_ptr<const Prices> prices = Assets::Load<Prices>("Prices");
  ASSERT_TRUE(prices);
  // Shows that `OnAfterLoad` has run: "milk" is the second name and 5 the second number of coins.
  EXPECT_EQ(prices->byName.At("milk"), 5);
  EXPECT_EQ(prices->sign, Assets::Load<Sprite>("Coin"));
  // A reference is written as the full key of the asset, even though the file called it just
  // "Coin".
  EXPECT_EQ(WriteRecord(*prices)["sign"], Json("Assets/pictures/ui/Coin.png"));
  EXPECT_EQ(Assets::LoadOrThrow<Prices>("Prices"), prices);
  // Called only to empty the log. Loading the sign has logged the warning about the pivot of
  // "Coin", which would otherwise turn up in the list that is expected for "Torn".
  Warnings();
  EXPECT_FALSE(Assets::Load<Prices>("Other"));
  try {
    Assets::LoadOrThrow<Prices>("Other");
    FAIL() << "`Need` returned an asset of another type.";
  } catch (const MissingObjectError& error) {
    EXPECT_EQ(error.Message(), "\"Other\" names no Prices.");
  }

  // A mistake in a file only skips the field that it is in.
  const std::shared_ptr<const Prices> torn = Assets::Load<Prices>("data/Torn");
  EXPECT_THAT(torn->names, ElementsAre("egg"));
  EXPECT_THAT(Warnings(), ElementsAre("Assets/data/Torn.json, conis: there is no such field",
                                      "Assets/data/Torn.json, coins[0]: \"many\" is no number",
                                      "Assets/data/Torn.json, sign: \"Nowhere\" names no Sprite"));
}

TEST_F(AssetsTest, HandlesKeepTheirAssetUntilReleased) {
  const AssetHandle first = Assets::Open<Texture>("Heart"), second = Assets::Open<Texture>("Heart");
  EXPECT_EQ(first->Get<Texture>(), second->Get<Texture>());
  EXPECT_FALSE(first->Get<Sprite>());
  // Releasing by asset ends one of the two handles, here the first, and leaves the texture to the
  // other one.
  Assets::ReleaseAsset(first->Get<Texture>());
  EXPECT_FALSE(first->IsValid());
  EXPECT_TRUE(second->IsValid());
  Assets::Release(second);
  // A second release of the same handle and a release of null have no effect.
  Assets::Release(second);
  Assets::Release(nullptr);
  EXPECT_FALSE(second->IsValid());
  // A failed `Open` still returns a handle, so callers can ask it for the outcome without checking
  // for null first.
  EXPECT_FALSE(Assets::Open<Texture>("Nowhere")->Succeeded());
  EXPECT_EQ(Assets::Open<SceneObject>("Coin")->Get<SceneObject>(), Assets::Load<SceneObject>("ui/Coin"));
}

TEST_F(AssetsTest, AsynchronousLoadsCompleteInTheNextFrame) {
  const Ref<SceneObject> parent = Scene::Create("Parent"), gone = Scene::Create("Gone");
  const Ref<Node> goneNode = gone->GetNode();
  // Handlers can be added after the load was requested, because it doesn't complete before the
  // next frame.
  const auto note = [this](const AssetHandle& handle, const std::string& name) {
    handle->Completed.Add(this, [this, name](AssetOperation& operation) {
      Note(name + (operation.Succeeded() ? " made" : " failed"));
    });
  };
  const auto made = [this](Ref<SceneObject> object) { Note(object->Path()); };
  const AssetHandle coin = Assets::InstantiateLater("ui/Coin.prefab", parent->GetNode(), made);
  note(coin, "coin");
  // `made` uses its object without a check, which works because a failed `InstantiateLater` skips
  // the callback and only completes. A failed `OpenLater` does call back, with null, as "no text"
  // shows.
  note(Assets::InstantiateLater("Nowhere", parent->GetNode(), made), "nothing");
  note(Assets::InstantiateLater("Coin", goneNode, made), "orphan");
  note(Assets::OpenLater<TextAsset>("net_config", [this](const auto& text) { Note(text->text); }), "text");
  note(Assets::OpenLater<TextAsset>("Nowhere", [this](const auto& text) { Note(text ? "text" : "no text"); }),
       "no text");
  const AssetHandle let = Assets::OpenLater<TextAsset>("net_config", [this](const auto&) { Note("let go"); });
  Assets::Release(let);
  note(Assets::Init(), "init");
  // An empty key gives no handle at all, so it can't be passed to `note`, which dereferences its
  // argument.
  EXPECT_EQ(Assets::InstantiateLater("", parent->GetNode(), made), nullptr);
  // The parent goes away while its load is still waiting. That load then reports nothing, neither
  // "made" nor "failed", so "orphan" is missing from the list below.
  gone->DestroyNow();
  EXPECT_THAT(happened, IsEmpty());
  Frame();
  EXPECT_THAT(happened, ElementsAre("Parent/ui/Coin.prefab", "coin made", "nothing failed", "{\"a\": 1}",
                                    "text made", "no text", "no text failed", "init made"));
  // The handle was released before the frame, so its callback was dropped, yet it still counts as
  // done.
  EXPECT_TRUE(let->IsDone());

  EXPECT_TRUE(coin->IsValid());
  // Releasing the handle of an instantiated object also removes that object from its parent, at
  // once and not in the next frame.
  Assets::Release(coin);
  EXPECT_EQ(parent->GetNode().ChildCount(), 0u);
  EXPECT_FALSE(Assets::Instantiate("Coin", goneNode));
}

}  // namespace
}  // namespace tansy

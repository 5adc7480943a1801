/*
 * Builds objects and scenes from small JSON files that the fixture hands to its base class, and
 * compares the results and the warnings with what the JSON asks for. `Shelf` and `Knob` are the
 * components that the files mention. `Shelf` leaves traces of its callbacks: `OnCreate` writes to
 * the global `Woken`, and `OnEditorValidate` adds a word to the shelf itself, so the tests can
 * tell in which order fields and callbacks took effect. A check of `Warnings()` lists just the
 * warnings that came after the previous check, so the order of these calls matters.
 */
#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::HasSubstr;
using ::testing::IsEmpty;

// The paths of the created shelves, in the order of their callbacks. The engine makes the
// components itself, so they report to a global, which has to be emptied for each test.
std::vector<std::string> Woken;

enum class Mood { Calm, Merry };
ENUM_NAMES(Mood, Calm, Merry)

/// A component with a field of each kind.
class Shelf : public Component {
 public:
  int count = 1;
  Mood mood = Mood::Calm;
  // Filled from the JSON before `OnEditorValidate` adds its word, so ["a"] ends as "a", "checked".
  std::vector<std::string> words;
  std::shared_ptr<const Sprite> sign;
  Ref<Button> btn_Buy;
  Ref<SceneObject> goodsTemplate;
  // Bound to the object "Title", so neither the underscore nor the capital letter counts. That
  // object lies a level deeper, in "Card".
  Ref<Text> _title;
  std::vector<Ref<Image>> goods;
  Ref<Shelf> below;
  // No object has this name. The field then stays empty without a warning, as the JSON doesn't
  // mention it either.
  Ref<Shelf> missing;
  MEMBERS(Shelf, count, mood, words, sign, btn_Buy, goodsTemplate, _title, goods, below, missing)

  void OnEditorValidate() override { words.push_back("checked"); }
  // If references were bound after the callbacks, `below` would be empty here and " above " would
  // be missing from the entry.
  void OnCreate() override { Woken.push_back(Object().Path() + (below ? " above " + below->Name() : "")); }
};
COMPONENT(Shelf)

/// A component without fields.
class Knob : public Component {};
COMPONENT(Knob)

class TemplateTest : public ContentTest {
 protected:
  TemplateTest()
      : ContentTest(
            {{"templates/Goods.json",
              R"({"size": [80, 40], "Image": "🍎", "children": {"Label": {"Text": "Goods"}}})"},
             {"templates/Shop.json", R"({
                        // The fields btn_Buy, _title and goods of Shelf are left out here. They are
                        // set automatically, since there are objects with the same names.
                        "at": "stretch", "margins": [10, 20, 30, 40], "tag": "Item", "layer": "UI",
                        "Shelf": {"count": 3, "mood": "merry", "words": ["a"], "sign": "🍎", "below": "Lower", "goodsTemplate": "Goods"},
                        "children": {
                          "Card": {"at": "top right", "pos": [-5, -6], "size": 200, "scale": 2, "rotation": 90, "children": {
                            "Title": {"Text": {"text": "Shop", "size": 50}},
                            "btn_Buy": {"Button": {"interactable": false, "enabled": false}, "Knob": {"enabled": false}}
                          }},
                          "goods": {"children": {"A": {"template": "Goods", "size": 90}, "B": {"template": "Goods", "children": {"Label": {"Text": "B"}}}}},
                          "Lower": {"active": false, "Shelf": {"below": "."}, "CanvasGroup": [{"alpha": 0.5}, {}]}
                        }})"},
             {"templates/Wrong.json", R"({
                        "at": "somewhere", "size": [1, 2, 3], "active": "perhaps", "Shelv": {}, "Shelf": {"count": "three", "mood": "sad", "words": ["a"], "cuont": 1, "sign": "x"},
                        "children": {"Text": {"template": "Wrong", "Button": {"enabled": 7.5}, "Image": {"color": "#12"}, "Knob": {"turns": 2}}, "A": 5, "btn_Buy": {}}})"},
             {"templates/Beside.json",
              R"({"template": "Shop", "children": {"Title": {"Text": "Second"}, "Lower": {"children": {"Title": {}}}}})"},
             {"templates/Torn.json", "{\n  \"size\": [1,\n"},
             {"scenes/Street.json",
              R"({"Shop": {"template": "Shop", "Shelf": {"below": "House"}}, "House": {"Shelf": {}, "position": [1, 2, 3]}})"}}) {
    Woken.clear();
  }
};

TEST_F(TemplateTest, FieldsAreBoundBeforeTheFirstCallback) {
  const Ref<SceneObject> canvas = Scene::Create("Canvas");
  canvas->Add<Canvas>();
  const Ref<SceneObject> shop = Assets::Instantiate("Shop", canvas->GetNode());
  EXPECT_THAT(Warnings(), IsEmpty());
  // "Lower" has a Shelf too but is inactive, so its `OnCreate` hasn't run.
  EXPECT_THAT(Woken, ElementsAre("Canvas/Shop above Lower"));
  EXPECT_EQ(shop->Tag() + shop->Layer(), "ItemUI");
  // The margins [10, 20, 30, 40] are left, bottom, right and top. They take 10 + 30 from the width
  // and 20 + 40 from the height of the canvas, which is 1080 by 1920.
  EXPECT_EQ(shop->GetRect()->Size(), Vec2(1080 - 40, 1920 - 60));
  EXPECT_EQ(shop->GetRect()->OffsetMin(), Vec2(10, 20));

  const Shelf& shelf = *shop->Get<Shelf>();
  EXPECT_EQ(shelf.count, 3);
  EXPECT_EQ(shelf.mood, Mood::Merry);
  EXPECT_THAT(shelf.words, ElementsAre("a", "checked"));
  EXPECT_EQ(shelf.sign, Assets::Load<Sprite>("🍎"));
  EXPECT_EQ(shelf._title->GetText(), "Shop");
  EXPECT_EQ(shelf.goodsTemplate, Assets::Load<SceneObject>("Goods"));
  EXPECT_EQ(shelf.below->below, shelf.below);
  EXPECT_FALSE(shelf.missing);
  EXPECT_FALSE(shelf.btn_Buy->Interactable() || shelf.btn_Buy->Enabled());
  EXPECT_FALSE(shelf.btn_Buy->Get<Knob>()->Enabled());
  EXPECT_EQ(shelf.below->Object().GetAll<CanvasGroup>().size(), 2u);

  const Rect& card = *Object("Card")->GetRect();
  EXPECT_EQ(card.AnchoredPos(), Vec2(-5, -6));
  EXPECT_EQ(card.AnchorMin(), Vec2(1, 1));
  EXPECT_EQ(card.Size(), Vec2(200, 200));
  EXPECT_EQ(card.LocalScale(), Vec3(2, 2, 2));
  EXPECT_NEAR(card.LocalEuler().z, 90, 1e-3);
  // Measured from the upper right corner of the card, its middle is half of 200 to the left and
  // half of 200 down.
  EXPECT_EQ(shelf._title->GetRect()->LocalPosition(), Vec3(-100, -100, 0))
      << "A child without a position is not in the middle of its parent.";

  // The template "Shop" contains two instances of the template "Goods", which are named "A" and "B". "A" has
  // another size than the template, and "B" has another text in its label.
  ASSERT_EQ(shelf.goods.size(), 2u);
  EXPECT_EQ(shelf.goods[0]->GetRect()->Size(), Vec2(90, 90));
  EXPECT_EQ(shelf.goods[1]->GetRect()->Size(), Vec2(80, 40));
  EXPECT_EQ(Object("A/Label")->Get<Text>()->GetText() + Object("B/Label")->Get<Text>()->GetText(), "GoodsB");
  EXPECT_EQ(shelf.goods[1]->GetSprite(), shelf.sign);

  // A second instance of the template has its own objects.
  const Shelf& other = *Assets::Instantiate("Shop")->Get<Shelf>();
  EXPECT_NE(other.below, shelf.below);
  EXPECT_EQ(other.below->Object().Parent(), Ref<SceneObject>(other.Object()));
}

TEST_F(TemplateTest, MistakesAreReportedAndSkipOnlyTheirField) {
  const Ref<SceneObject> made = Assets::Instantiate("Wrong");
  // Warnings about objects come before those about fields, even for the children: fields are read
  // when the whole tree exists, as a field like `btn_Buy` can refer to an object further down.
  // Within `Shelf`, the unknown name "cuont" is reported before the values that can't be read.
  EXPECT_THAT(
      Warnings(),
      ElementsAre("templates/Wrong.json, Wrong, at: \"somewhere\" is no place",
                  "templates/Wrong.json, Wrong, size: [1,2,3] has 3 numbers instead of 2",
                  "templates/Wrong.json, Wrong, active: \"perhaps\" is neither true nor false",
                  "templates/Wrong.json, Wrong, Shelv: there is no such component",
                  "templates/Wrong.json, Wrong/Text, template: \"Wrong\" is no template, or one that "
                  "contains this object",
                  "templates/Wrong.json, Wrong/A, the object: \"5\" is no description of one",
                  "templates/Wrong.json, Wrong, Shelf.cuont: there is no such field",
                  "templates/Wrong.json, Wrong, Shelf.count: \"three\" is no number",
                  "templates/Wrong.json, Wrong, Shelf.mood: \"sad\" is no Mood",
                  "templates/Wrong.json, Wrong, Shelf.sign: \"x\" names no Sprite",
                  "templates/Wrong.json, Wrong, Shelf.btn_Buy: \"/btn_Buy\" names no Button",
                  "templates/Wrong.json, Wrong/Text, Button.enabled: \"7.5\" is neither true nor false",
                  "templates/Wrong.json, Wrong/Text, Image.color: \"#12\" is no colour",
                  "templates/Wrong.json, Wrong/Text, Knob.turns: there is no such field"));
  EXPECT_THAT(made->Get<Shelf>()->words, ElementsAre("a", "checked"));
  EXPECT_EQ(made->Get<Shelf>()->count, 1);

  // "Title" at the top level doesn't change "Card/Title" but makes a new object, hence the
  // warning. The "Title" below "Lower" gives none, since the template has no such object there.
  Assets::Instantiate("Beside");
  EXPECT_THAT(Warnings(),
              ElementsAre("templates/Beside.json, Beside, Title: another one is added beside that "
                          "of the template, which is \"Card/Title\""));

  EXPECT_TRUE(Assets::Instantiate("Torn"));
  EXPECT_THAT(Warnings(),
              ElementsAre(HasSubstr("templates/Torn.json: Line 3"), HasSubstr("is no description")));
}

TEST_F(TemplateTest, LoadingASceneBuildsItsRootObjects) {
  Scene::Load("Street");
  Frame();
  EXPECT_EQ(Scene::Find("/House")->GetNode().Position(), Vec3(1, 2, 3));
  EXPECT_EQ(Scene::Find("/Shop")->Get<Shelf>()->below, Scene::Find("/House")->Get<Shelf>());
  // "Shop" already knows "House", which comes later in the file, so both root objects exist before
  // the first callback.
  EXPECT_THAT(Woken, ElementsAre("Shop above House", "House"));

  const AssetHandle none = Assets::LoadScene("Nowhere", [this] { Note("nowhere"); });
  // There is no scene file "Goods", so the template of this name is opened as a scene, inside a
  // canvas. The previous scene with "House" is gone by the time of the callback.
  const AssetHandle goods = Assets::LoadScene(
      "Goods", [this] { Note(Scene::Find("/Canvas/Goods") && !Scene::Find("House") ? "goods" : ""); });
  Frame();
  EXPECT_THAT(happened, ElementsAre("goods"));
  EXPECT_TRUE(!none->Succeeded() && goods->Succeeded());
  ExpectError("There is no scene Nowhere");
  const Ref<SceneObject> open = Scene::Create("open");
  Scene::Load("Nowhere");
  Frame();
  EXPECT_TRUE(open);
}

}  // namespace
}  // namespace tansy

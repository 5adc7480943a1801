/*
 * Puts images and texts on a canvas and checks how they look, how they are measured and which of
 * them a touch hits. A test changes a component through its setters, then reads colours from a
 * captured picture, asks for the topmost hit or calls a getter. Colours are compared as the names
 * of their bright channels, so the expected values need no exact shades. The steps within a test
 * build on each other, because a component keeps the sprite, style or material from an earlier
 * step.
 */
#include <limits>

#include "engine/assets/ContentJson.h"
#include "engine/core/Screen.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/Renderer.h"
#include "engine/ui/Text.h"

namespace tansy {

class GraphicsTest : public InterfaceTest {
 protected:
  Ref<SceneObject> canvas = AddCanvas("Main");

  static std::shared_ptr<Sprite> Stripes() {
    // A green picture with red edges that are 10 pixels wide.
    const auto texture = std::make_shared<Texture>(60, 60, Pixel{0, 255, 0, 255});
    // A pixel is red if it is less than 10 pixels from the nearest edge. In the middle row, column
    // 9 is red, column 10 is green, and column 50 is red again because 59 - 50 = 9.
    for (int i = 0; i < 60; ++i)
      for (int j = 0; j < 60; ++j)
        if (std::min({i, j, 59 - i, 59 - j}) < 10) texture->Set(i, j, {255, 0, 0, 255});
    auto sprite = Sprite::Whole(texture);
    // The borders match the red edges, so slicing keeps these at their own width and stretches the
    // green part.
    sprite->border = {10, 10, 10, 10};
    return sprite;
  }
};

TEST_F(GraphicsTest, FilledImagesShowTheirFillAmount) {
  Image& image = *AddBox("bar", canvas, Red);
  image.SetType(ImageType::Filled);
  struct Case {
    FillMethod method;
    int origin;
    bool clockwise;
    float amount;
    // One character for each corner, "x" if it is filled and "." if not: lower left, upper left, upper right,
    // lower right.
    const char* seen;
  };
  using enum FillMethod;
  // The same cases run for a plain box and then with a white sprite, which stays set for the whole
  // second pass.
  for (const bool withSprite : {false, true}) {
    if (withSprite)
      image.SetSprite(Sprite::Whole(std::make_shared<Texture>(8, 8, Pixel{255, 255, 255, 255})));
    // `Radial360` with origin 2 starts at the top: a quarter turn clockwise fills the upper right
    // corner, anticlockwise the upper left. With origin 0 it starts at the bottom, so three
    // quarters clockwise leave just the lower right corner empty.
    for (const Case& one : {Case{Horizontal, 0, true, 0.5f, "xx.."}, Case{Horizontal, 1, true, 0.5f, "..xx"},
                            Case{Vertical, 0, true, 0.5f, "x..x"}, Case{Vertical, 1, true, 0.5f, ".xx."},
                            Case{Radial360, 2, true, 0.25f, "..x."}, Case{Radial360, 2, false, 0.25f, ".x.."},
                            Case{Radial360, 0, true, 0.75f, "xxx."}, Case{Radial180, 0, true, 0.5f, "xx.."},
                            Case{Radial90, 0, true, 1, "xxxx"}, Case{Radial360, 0, true, 0, "...."}}) {
      image.SetFillMethod(one.method);
      image.SetFillOrigin(one.origin);
      image.SetFillClockwise(one.clockwise);
      image.SetFillAmount(one.amount);
      const std::shared_ptr<Texture> picture = Interface::Capture();
      std::string seen;
      // The order of the points must match the order of the characters in `seen`.
      for (const Vec2 corner : {Vec2(-60, -60), Vec2(-60, 60), Vec2(60, 60), Vec2(60, -60)})
        seen += SeenIn(*picture, corner) == "red" ? 'x' : '.';
      EXPECT_EQ(seen, one.seen) << EnumText(one.method) << " from " << one.origin
                                << ", sprite: " << withSprite;
    }
  }
  // Zero divided by infinity is 0, and 0 times NaN is NaN. Such an amount must be stored as 0.
  image.SetFillAmount(0.0f / std::numeric_limits<float>::infinity() *
                      std::numeric_limits<float>::quiet_NaN());
  EXPECT_EQ(image.FillAmount(), 0);
  image.SetFillAmount(7);
  EXPECT_EQ(image.FillAmount(), 1);
}

TEST_F(GraphicsTest, SpritesKeepBordersAspectAndNaturalSize) {
  Image& image = *AddBox("picture", canvas, Color::White, {0, 0}, {600, 120});
  // 60 pixels are stretched to 600 units, so the 10 pixel edge covers x from -300 to -200.
  image.SetSprite(Stripes());
  EXPECT_EQ(SeenAt({-260, 0}), "red") << "The stretched edges of the sprite are not 100 units wide.";
  // Slicing keeps the edge 10 units wide, from -300 to -290, so -260 is now inside the green part.
  image.SetType(ImageType::Sliced);
  EXPECT_EQ(SeenAt({-260, 0}), "green");
  EXPECT_EQ(SeenAt({-295, 0}), "red");
  image.SetType(ImageType::Simple);
  // The square sprite now fits the height of 120 and covers x from -60 to 60. It is doubled in
  // size, so its edge is 20 units wide and -50 is red.
  image.SetKeepAspect(true);
  EXPECT_EQ(SeenAt({-70, 0}), "black");
  EXPECT_EQ(SeenAt({-50, 0}), "red");
  image.GetRect()->Stretch();
  image.SetNativeSize();
  EXPECT_EQ(image.GetRect()->Size(), Vec2(60, 60));
  // Two pixels per unit halve the size: 60 / 2 = 30.
  image.SetPixelsPerUnit(2);
  image.SetNativeSize();
  EXPECT_EQ(image.GetRect()->Size(), Vec2(30, 30));
}

TEST_F(GraphicsTest, ClearImagesAndTheirMarginsCatchTouches) {
  // A transparent image still takes touches, since its area counts and not its colour.
  Image& image = *AddBox("area", canvas, Color::Clear);
  EXPECT_EQ(TopmostAt({90, 90}), "area");
  // The third margin moves the right edge inwards from 100 to 80, so x = 90 misses. The negative
  // fourth margin moves the top edge outwards from 100 to 150, so y = 140 hits.
  image.SetHitMargins({0, 0, 20, -50});
  EXPECT_EQ(TopmostAt({90, 0}), "nothing");
  EXPECT_EQ(TopmostAt({0, 140}), "area");
  image.SetCatchesTaps(false);
  EXPECT_EQ(TopmostAt({0, 0}), "nothing");
}

TEST_F(GraphicsTest, RawImageDoesntCountAsAGraphic) {
  // Each component gets a new object, so that an earlier one can't affect the answer. The result
  // of `Find` is dereferenced at once, so the name must be registered.
  const auto carries = [&](const char* component) {
    const Ref<SceneObject> object = Scene::Create(component, canvas->GetNode());
    object->Add(*ComponentType::Find(component));
    return HasGraphic(*object);
  };
  for (const char* component : {"Image", "Text", "SkeletalGraphic"})
    EXPECT_TRUE(carries(component)) << component;
  for (const char* component : {"RawImage", "Canvas"}) EXPECT_FALSE(carries(component)) << component;
}

// No frame is drawn in this test. The getters must bring the layout up to date themselves after
// the text, the width or the font size has changed.
TEST_F(GraphicsTest, TextIsMeasuredWithoutWaitingForAFrame) {
  const Ref<Text> text = Scene::Create("text", canvas->GetNode())->Add<Text>();
  text->GetRect()->SetSizeDelta({400, 200});
  EXPECT_EQ(text->LineCount(), 0);
  text->SetText("Carrots");
  const float width = text->PreferredWidth(), height = text->PreferredHeight();
  EXPECT_GT(width, 50);
  EXPECT_EQ(text->LineCount(), 1);
  text->SetText("Carrots Carrots Carrots Carrots Carrots Carrots");
  // Six words and five spaces must be wider than five single words, even though the text breaks
  // into several lines at a width of 400.
  EXPECT_GT(text->PreferredWidth(), 5 * width);
  EXPECT_GT(text->LineCount(), 1);
  EXPECT_FLOAT_EQ(text->PreferredHeight(), height * static_cast<float>(text->LineCount()));
  text->GetRect()->SetSizeDelta({4000, 40});
  EXPECT_EQ(text->LineCount(), 1) << "The number of lines was calculated for the previous width.";
  text->SetFontSize(72);
  EXPECT_NEAR(text->PreferredHeight(), 2 * height, 2);

  // The text is far too large for this rect. Best fit reduces the shown size, more letters fit
  // into a line, and the number of lines must follow.
  text->GetRect()->SetSizeDelta({200, 100});
  text->SetFontSize(90);
  const int lines = text->LineCount();
  text->SetBestFit(true);
  EXPECT_LT(text->LineCount(), lines);
}

TEST_F(GraphicsTest, TemplateFieldsOverrideTheirStyle) {
  Image& image = *AddBox("panel", canvas, Color::White);
  // Writes the fields of the JSON into the component through the member list of its type, so the
  // same helper serves images and texts.
  const auto read = [](Component& component, const char* json) {
    ReadContext context;
    ReadMembers(component.Type().record(component), component.Type().members(), Json::Parse(json), context);
  };
  // The radius given here wins over the style. The gloss and the top colour aren't given and come
  // from the style.
  read(image, R"({"style": "button.honey", "box": {"radius": 7}})");
  EXPECT_EQ(image.Box().radius, 7);
  EXPECT_GT(image.Box().gloss, 0)
      << "The style \"button.honey\" lacks a value of the style that it is based on.";
  EXPECT_EQ(image.Box().top, Styles::FindColor("honeyLight"));

  const Ref<Text> text = Scene::Create("text", canvas->GetNode())->Add<Text>();
  read(*text, R"({"style": "title", "text": "Shop", "horizontal": "Left", "size": 20})");
  EXPECT_EQ(text->Font(), "title");
  EXPECT_EQ(text->FontSize(), 20);
  EXPECT_EQ(text->GetHorizontalAlign(), HorizontalAlign::Left);

  // An unknown style adds one entry to the log and leaves the fields as they were.
  text->SetStyle("unheard-of");
  EXPECT_EQ(log.size(), 1u);
  EXPECT_EQ(text->FontSize(), 20);

  // A new style replaces all fields that the previous style has set. Fields that no style sets keep their
  // values.
  text->SetStyle("text");
  EXPECT_EQ(text->Font(), "");
  // The outline width is read by writing the members as JSON. It must not keep a value from
  // "title".
  const ComponentType& type = text->Type();
  EXPECT_EQ(WriteMembers(type.record(*text), type.members())["outlineWidth"].ToDouble(), 0);
  EXPECT_EQ(text->GetHorizontalAlign(), HorizontalAlign::Left);
  image.SetStyle("cell");
  EXPECT_EQ(image.Box().gloss, 0);

  // The number after the name is the opacity in percent, so 50 gives an alpha of 0.5. An unknown
  // colour throws, whereas an unknown style is logged.
  read(image, R"({"color": "$honey 50"})");
  EXPECT_EQ(image.GetColor(), Styles::FindColor("honey")->WithAlpha(0.5f));
  EXPECT_THROW(read(image, R"({"color": "$nosuch"})"), JsonError);
}

TEST_F(GraphicsTest, EveryShippedStyleHasOnlyKnownFields) {
  const Ref<Image> image = AddBox("image", canvas, Color::White);
  const Ref<Text> text = Scene::Create("text", canvas->GetNode())->Add<Text>();
  // A misspelt field fails with its full name, such as "title.siez". The field "like" names the
  // base style and isn't a member of the component.
  const auto expectFields = [](const Json& named, const MemberList& members, const std::string& style) {
    for (const JsonMember& field : named.Members())
      EXPECT_TRUE(field.name == "like" ||
                  std::any_of(members.begin(), members.end(),
                              [&field](const Member& member) { return member.name == field.name; }))
          << style << "." << field.name;
  };
  const Json sheet = ReadContent("styles.json");
  for (const JsonMember& style : sheet["styles"].Members()) {
    // Follows "like" to the root of the chain. The root decides which component wears the style,
    // so a derived style without a "box" of its own still goes to the image if its root has one.
    const Json* first = &style.value;
    while (const Json* const like = first->Find("like")) first = sheet["styles"].Find(like->ToText());
    Drawable& wearer = first->Find("box") ? static_cast<Drawable&>(*image) : *text;
    expectFields(style.value, wearer.Type().members(), style.name);
    if (const Json* const box = style.value.Find("box"))
      expectFields(*box, MembersOf<BoxLook>(), style.name + ".box");
    wearer.SetStyle(style.name);
  }
  // GoogleTest evaluates the message only on failure, so `front` isn't called on an empty log.
  EXPECT_TRUE(log.empty()) << log.front();
}

TEST_F(GraphicsTest, GroupColorAndSaturationTintTheBranch) {
  const Ref<SceneObject> evening = Scene::Create("evening", canvas->GetNode());
  evening->MakeRect();
  const Ref<CanvasGroup> group = evening->Add<CanvasGroup>();
  const Ref<Image> box = AddBox("box", evening, Color::White, {-200, 0}),
                   picture = AddBox("picture", evening, Color::White, {200, 0});
  picture->SetSprite(Sprite::Whole(std::make_shared<Texture>(4, 4, Pixel{0, 255, 0, 255})));
  const auto seen = [this] { return SeenAt({-200, 0}) + " " + SeenAt({200, 0}); };
  EXPECT_EQ(seen(), "redgreenblue green");
  // Magenta leaves red and blue of the white box. The green picture has neither and turns black.
  group->SetColor({1, 0, 1});
  EXPECT_EQ(seen(), "redblue black");
  // Green becomes a grey of about 150, and magenta keeps its red and blue, both above the
  // threshold of 127. Tinting first would give black, which stays black as grey.
  group->SetSaturation(0);
  EXPECT_EQ(seen(), "redblue redblue") << "The picture must be made grey before the group's colour tints it.";
  box->SetColor(Green);
  EXPECT_EQ(SeenAt({-200, 0}), "redblue");

  group->SetColor(Color::White);
  // The grey of pure green is about 0.587 * 255 = 150. Half the saturation lies midway between a
  // red of 0 and 150, which is 75. `SeenAt` is too coarse for this, so the pixel itself is read.
  group->SetSaturation(0.5f);
  const std::shared_ptr<Texture> half = Interface::Capture();
  const Vec2 pixel = PixelOf({200, 0});
  EXPECT_NEAR(half->Get(static_cast<int>(pixel.x), static_cast<int>(pixel.y)).r, 75, 3);
}

TEST_F(GraphicsTest, OutlineAndShadowFollowThePicturesShape) {
  // A green disc, half as wide as the picture.
  const auto disc = std::make_shared<Texture>(64, 64);
  // The middle of 64 pixels lies at 31.5. 64 pixels are shown on 400 units, so the radius of 16
  // pixels becomes 100 units.
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 64; ++x)
      if (glm::length(Vec2(x, y) - 31.5f) < 16) disc->Set(x, y, {0, 255, 0, 255});
  const Ref<Image> image = AddBox("disc", canvas, Color::White, {0, 0}, {400, 400});
  image->SetSprite(Sprite::Whole(disc));
  const auto seen = [this] {
    std::string all;
    for (const Vec2 point : {Vec2(0, 0), Vec2(0, 110), Vec2(95, 95), Vec2(0, -140)})
      all += SeenAt(point) + " ";
    return all;
  };
  EXPECT_EQ(seen(), "green black black black ");
  // The outline lies 100 to 120 units from the middle, so (0, 110) is red. (95, 95) is 134 units
  // away and stays black although it is inside the square image. (0, -140) is beyond the outline
  // but within the shadow, whose middle is at (0, -40).
  image->SetEdge({.outline = Red, .outlineWidth = 20, .shadow = Blue, .shadowOffset = {0, -40}});
  EXPECT_EQ(seen(), "green red black blue ");
}

TEST_F(GraphicsTest, LabelsWithACommonSizeShrinkTogether) {
  const Ref<SceneObject> row = Scene::Create("row", canvas->GetNode());
  row->MakeRect();
  std::vector<Ref<Text>> labels;
  for (const char* const words : {"Yes", "Overwrite everything"}) {
    labels.push_back(Scene::Create(words, row->GetNode())->Add<Text>());
    labels.back()->GetRect()->SetSizeDelta({300, 60});
    labels.back()->SetText(words);
    // Without wrapping, the long label can fit into 300 units only by shrinking, while the short
    // one keeps a larger size.
    labels.back()->SetWrap(false);
    labels.back()->SetBestFit(true);
  }
  EXPECT_GT(labels[0]->ShownSize(), labels[1]->ShownSize());
  row->Add<SameTextSize>();
  EXPECT_EQ(labels[0]->ShownSize(), labels[1]->ShownSize());
  // A hidden label must not hold the others down, so the short one returns to its full font size.
  labels[1]->Object().SetActive(false);
  EXPECT_EQ(labels[0]->ShownSize(), labels[0]->FontSize());
  row->SetActive(false);
  EXPECT_EQ(labels[0]->ShownSize(), labels[0]->FontSize())
      << "The text was shrunk although all labels are hidden.";
}

TEST_F(GraphicsTest, OwnMaterialChangesOnlyItsObject) {
  Image& image = *AddBox("one", canvas, Color::White);
  const std::shared_ptr<Material> shared = Material::SpriteDefault();
  EXPECT_EQ(image.GetMaterial(), shared);
  EXPECT_TRUE(shared->HasValue("_Color"));
  // The image gets its own copy here. Colouring the shared material would tint the other objects
  // that use it.
  image.OwnMaterial().SetColor(Red);
  EXPECT_EQ(shared->GetColor(), Color::White);
  EXPECT_EQ(SeenAt({0, 0}), "red");

  // The clone lies above its source at the same place, so the screen shows its colour. If both
  // shared one material, the source would turn blue too.
  const Ref<Image> copy = image.Object().Clone(canvas->GetNode())->Get<Image>();
  copy->OwnMaterial().SetColor(Blue);
  EXPECT_EQ(image.GetMaterial()->GetColor(), Red);
  EXPECT_EQ(SeenAt({0, 0}), "blue");
  // This replaces the clone's blue material. The grey of the green sprite has three bright
  // channels.
  copy->SetMaterial(Material::Find("Materials/Grey"));
  copy->SetColor(Color::White);
  copy->SetSprite(Sprite::Whole(std::make_shared<Texture>(4, 4, Pixel{0, 255, 0, 255})));
  EXPECT_EQ(SeenAt({0, 0}), "redgreenblue");
  copy->SetMaterial(nullptr);
  EXPECT_EQ(copy->GetMaterial(), shared);
  EXPECT_EQ(Material::Find("no/such/material"), nullptr);
}

TEST_F(GraphicsTest, TextFollowsTheColorOfItsMaterial) {
  // Counts bright pixels on the whole screen, so anything else that is bright would be counted
  // too.
  const auto letters = [] {
    const std::shared_ptr<Texture> picture = Interface::Capture();
    int count = 0;
    for (int y = 0; y < picture->Height(); ++y)
      count += static_cast<int>(std::count_if(picture->Row(y), picture->Row(y) + picture->Width(),
                                              [](Pixel pixel) { return pixel.r > 127; }));
    return count;
  };
  // The lambda is generic because `Text` and `WorldText` go through the same steps. It leaves the
  // text invisible, which the next call relies on when it counts the whole screen.
  const auto fade = [&letters](auto& text) {
    text.SetText("HHHH");
    text.SetFontSize(100);
    EXPECT_GT(letters(), 100);
    text.OwnMaterial().SetColor(Color::Clear);
    EXPECT_EQ(letters(), 0);
  };
  const Ref<Text> text = Scene::Create("text", canvas->GetNode())->Add<Text>();
  text->GetRect()->SetSizeDelta({800, 200});
  fade(*text);
  fade(*Scene::Create("sign")->Add<WorldText>());
}

}  // namespace tansy

/*
 * Checks the layout that the engine makes for panels which are declared here as components with
 * reference fields and have no template of their own. Loading a scene by the panel's name creates
 * the objects, fills the fields with them and derives names and labels from the field names. The
 * tests then tap the buttons, add cells by code and measure the result after a frame, since
 * positions and sizes are read only once the layout has run. The last test loads the shipped
 * content instead and expects an empty log.
 */
#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Catalogue.h"
#include "engine/assets/Template.h"
#include "engine/core/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/controls/Toggle.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using ::testing::IsEmpty;

// Declared early because the cell and the panel refer to each other.
class UIPanel_Letters;

class LetterCell : public Component {
 public:
  Ref<Text> t_Title;
  // Stays null in a generated layout. The panel holds a cell, so building a panel for this field
  // would nest the two without end.
  Ref<UIPanel_Letters> owner;
  MEMBERS(LetterCell, t_Title, owner)
};
COMPONENT(LetterCell)

class UIPanel_Letters : public Component {
 public:
  Ref<CanvasGroup> _mainGroup, _maskGroup;
  Ref<Text> t_Count;
  Ref<Image> img_Head;
  // The label comes from the name without its prefix, split into words: `btn_ClaimAll` reads
  // "Claim all".
  Ref<Button> btn_Close, btn_ClaimAll;
  Ref<Slider> progress;
  Ref<Toggle> sound;
  Ref<TextInput> answer;
  Ref<ScrollView> list;
  Ref<SceneObject> go_Empty;
  Ref<Rect> trans_Icon;
  Ref<LetterCell> cell;
  // A list has no size in its declaration, so the layout fills it with eight buttons, named
  // "gifts_1" to "gifts_8".
  std::vector<Ref<Button>> gifts;
  int count = 0;
  MEMBERS(UIPanel_Letters, _mainGroup, _maskGroup, t_Count, img_Head, btn_Close, btn_ClaimAll, progress,
          sound, answer, list, go_Empty, trans_Icon, cell, gifts, count)
};
COMPONENT(UIPanel_Letters)

class UIPanel_Note : public Component {
 public:
  // There is deliberately no button among the fields, so the layout has to add "btn_Close" itself.
  Ref<CanvasGroup> _mainGroup, _maskGroup;
  MEMBERS(UIPanel_Note, _mainGroup, _maskGroup)
};
COMPONENT(UIPanel_Note)

/// Runs with the content that ships with the game.
class PlainLayoutTest : public EngineTest {};

TEST_F(PlainLayoutTest, PanelWithoutATemplateGetsAWorkingLayout) {
  Scene::Load("UIPanel_Letters");
  Frame();
  const UIPanel_Letters& panel = *Object("UIPanel_Letters")->Get<UIPanel_Letters>();
  EXPECT_EQ(panel._mainGroup->Name() + panel._maskGroup->Name(), "MainGroupMaskGroup");
  EXPECT_TRUE(panel._maskGroup->GetNode().FindChild("Mask")->Get<Button>());
  EXPECT_EQ(panel.t_Count->GetText(), "Count");
  EXPECT_EQ(panel.btn_ClaimAll->GetNode().FindChild("Label")->Get<Text>()->GetText(), "Claim all");
  EXPECT_EQ(panel.gifts.size(), 8u);
  EXPECT_TRUE(panel.img_Head && panel.progress->Fill() && panel.sound && panel.answer->Label() &&
              panel.list->Content() && panel.go_Empty && panel.trans_Icon);
  EXPECT_EQ(panel.cell->t_Title->GetText(), "Title");
  EXPECT_FALSE(panel.cell->owner);

  // All buttons are on the card and react to taps.
  const std::array<Vec3, 4> card = Object("Card")->GetRect()->WorldCorners();
  // The first and the last gift stand for the whole row: if both are on the card, the list doesn't
  // run off its edge.
  for (const Ref<Button>& button : {panel.btn_ClaimAll, panel.gifts.front(), panel.gifts.back()}) {
    // The name is copied into the handler, which runs later, during the tap.
    button->Clicked.Add(this, [this, name = button->Name()] { Note(name); });
    const Vec3 place = button->GetNode().Position();
    EXPECT_TRUE(place.x > card[0].x && place.y > card[0].y && place.x < card[2].x && place.y < card[2].y)
        << button->Name();
    Tap(button->Object());
  }
  EXPECT_THAT(happened, ::testing::ElementsAre("btn_ClaimAll", "gifts_1", "gifts_8"));
  EXPECT_THAT(log, IsEmpty());
}

TEST_F(PlainLayoutTest, CellsAddedByCodeDontOverlap) {
  Scene::Load("UIPanel_Letters");
  Frame();
  const UIPanel_Letters& panel = *Object("UIPanel_Letters")->Get<UIPanel_Letters>();
  std::vector<Ref<SceneObject>> cells;
  for (int i = 0; i < 3; ++i) {
    cells.push_back(Scene::Create("reward", panel.go_Empty->GetNode()));
    cells.back()->GetRect()->SetSizeDelta({190, 190});
  }
  for (int i = 0; i < 30; ++i) {
    cells.push_back(Assets::Instantiate("LetterCell", panel.trans_Icon));
    // The titles grow from 0 to 290 letters, so that cells with no text and with very long text
    // are laid out together.
    cells.back()->Get<LetterCell>()->t_Title->SetText(std::string(static_cast<size_t>(i * 10), 'w'));
  }
  Frame();
  std::vector<std::array<Vec3, 4>> corners;
  for (const Ref<SceneObject>& cell : cells) corners.push_back(cell->GetRect()->WorldCorners());
  for (size_t i = 0; i < cells.size(); ++i) {
    const Vec2 size = cells[i]->GetRect()->Size();
    // Without this, cells that were squeezed to nothing would pass the overlap check.
    EXPECT_GT(std::min(size.x, size.y), 30) << i;
    // Compares each pair once. Two cells overlap if their ranges cross on both axes; the strict
    // comparison lets neighbours touch, so one that ends at 190 and one that starts at 190 are
    // fine.
    for (size_t j = 0; j < i; ++j)
      EXPECT_FALSE(corners[i][0].x < corners[j][2].x && corners[j][0].x < corners[i][2].x &&
                   corners[i][0].y < corners[j][2].y && corners[j][0].y < corners[i][2].y)
          << i << " overlaps with cell " << j;
  }
  EXPECT_LT(Object("Card")->GetRect()->Size().y, Screen::CanvasHeight())
      << "The card is higher than the screen, instead of scrolling.";
}

TEST_F(PlainLayoutTest, PanelWithoutACloseButtonGetsOne) {
  Scene::Load("UIPanel_Note");
  Frame();
  // The handler is on the mask, but the tap goes to the close button: the button must pass its
  // click on to the mask, exactly once.
  Object("Mask")->Get<Button>()->Clicked.Add(this, [this] { Note("closed"); });
  Tap("btn_Close");
  EXPECT_THAT(happened, ::testing::ElementsAre("closed"));
}

TEST_F(PlainLayoutTest, ShippedTemplatesScenesAndPicturesLoadWithoutWarnings) {
  for (const std::string& key : Assets::Keys()) {
    const bool isPicture = key.ends_with(".png"), isScene = key.ends_with(".scene");
    if (isScene) Assets::BuildScene(key);
    // Keys of other kinds pass without being instantiated, because `||` stops at its first true
    // operand.
    EXPECT_TRUE(!key.ends_with(".prefab") || Assets::Instantiate(key)) << key;
    EXPECT_TRUE(!isPicture || Assets::Load<Sprite>(key)) << key;
  }
  // Lets the created objects run for a frame, so that warnings they log only then are caught too.
  Frame();
  EXPECT_THAT(log, IsEmpty());
}

}  // namespace
}  // namespace tansy

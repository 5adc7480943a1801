/*
 * Checks a label that takes its text as a language key, measures it and shrinks its font to fit.
 * Most tests share one label that has already run a frame; the last one builds its own objects in
 * a grid.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "game/story/talk/UITextLanguage.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

class UITextLanguageTest : public EngineTest {
 protected:
  UITextLanguageTest() {
    text_->SetText("Old chest");
    text_->SetFontSize(40);
    // The component takes over the text as its `langKey` by the end of this frame, so the text
    // must be set before.
    Frame();
  }

  // The members are created in this order. The text is on the object before the language component
  // is added.
  Ref<SceneObject> object_ = Scene::Create("words");
  Ref<Text> text_ = object_->Add<Text>();
  Ref<UITextLanguage> language_ = object_->Add<UITextLanguage>();
};

TEST_F(UITextLanguageTest, TextStaysAsWritten) {
  EXPECT_EQ(language_->langKey, "Old chest");
  language_->SetLangKeyTail("_2");
  EXPECT_EQ(language_->textStr(), "Old chest");
}

TEST_F(UITextLanguageTest, KeysAreRecognizedByTheirPrefix) {
  // Without any prefixes in `checkStartKeys`, no key is recognized.
  EXPECT_FALSE(language_->KeyMatchCheck("Obj/Chest"));
  language_->checkStartKeys = {"Task/", "Obj/"};
  EXPECT_TRUE(language_->KeyMatchCheck("Obj/Chest"));
  EXPECT_FALSE(language_->KeyMatchCheck("My/Obj/Chest"));
  EXPECT_FALSE(language_->KeyMatchCheck(""));
}

TEST_F(UITextLanguageTest, PlaceholdersAreMeasuredAsWideLetters) {
  // Spaces at the beginning are dropped and those at the end are kept. Text made of spaces alone
  // becomes empty.
  EXPECT_EQ(language_->FormateString("  <C4>a "), "脚脚脚脚脚脚脚a ");
  EXPECT_EQ(language_->FormateString(""), "");
  EXPECT_EQ(language_->FormateString("  "), "");
}

TEST_F(UITextLanguageTest, FontShrinksUntilTheTextFits) {
  const float height = text_->PreferredHeight();
  // The limit is exactly the present height, which still counts as fitting, so the font keeps its
  // size.
  language_->CheckRectSize("as it is", height);
  EXPECT_EQ(text_->FontSize(), 40);
  EXPECT_EQ(language_->maxHeight, height);

  language_->CheckRectSize("smaller", height / 2);
  EXPECT_LE(text_->PreferredHeight(), height / 2);
  EXPECT_GT(text_->FontSize(), 10);
  // "as it is" has eight characters and "smaller" has seven, so the later text doesn't replace it.
  EXPECT_EQ(language_->longestContent, "as it is");
}

TEST_F(UITextLanguageTest, TextInAGridHasTheSizeOfItsCell) {
  const Ref<Canvas> canvas = Scene::Create("UI")->Add<Canvas>();
  const Ref<GridLayout> grid = Scene::Create("grid", canvas->GetNode())->Add<GridLayout>();
  grid->SetCellSize({300, 200});
  const Ref<SceneObject> cell = Scene::Create("cell", grid->GetNode());
  const Ref<Rect> label = Scene::Create("label", cell->GetNode())->GetRect();
  label->Stretch();
  // The label is stretched over its cell, so the negative numbers are margins: 300 - 40 = 260 and
  // 200 - 20 = 180. No frame is run, so the size must be known without waiting for one.
  label->SetSizeDelta({-40, -20});
  EXPECT_EQ(UITextLanguage::GetPreferedHeight(*cell->GetRect()), Vec2(300, 200));
  EXPECT_EQ(UITextLanguage::GetPreferedHeight(*label), Vec2(260, 180));
}

}  // namespace
}  // namespace tansy

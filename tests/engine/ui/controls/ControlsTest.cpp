/*
 * Drives buttons, toggles, sliders and text inputs with simulated taps, presses and typed text,
 * then runs frames so that the controls can react. Event handlers write short notes with Note(),
 * and Happened() hands over the notes and empties them, so a check covers just what came since the
 * previous one. The controls sit on named boxes of one canvas, and Tap() and Object() find them by
 * these names. Typed text needs a frame before a test may look at its effect.
 */
#include <gmock/gmock.h>

#include "engine/core/Screen.h"
#include "engine/input/Input.h"
#include "engine/text/Scripts.h"
#include "engine/text/TextLines.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/controls/Toggle.h"

namespace tansy {

using ::testing::ElementsAre;
using ::testing::EndsWith;
using ::testing::IsEmpty;

class ControlsTest : public InterfaceTest {
 protected:
  // Puts the control on a new box directly below the canvas. Boxes land in the middle by default,
  // so a test with several controls has to pass different positions, or they would cover each
  // other.
  template <class T>
  Ref<T> Add(std::string name, Vec2 middle = {0, 0}) {
    return AddBox(std::move(name), canvas, Red, middle)->Object().template Add<T>();
  }

  Ref<SceneObject> canvas = AddCanvas("Canvas");
};

TEST_F(ControlsTest, ButtonCallsAllItsHandlersInOrder) {
  const Ref<Button> button = Add<Button>("button");
  // This handler disables the button in the middle of its own event. The second handler must still
  // be called, and the timer must run on the disabled button, as it is what enables the button
  // again.
  button->Clicked.Add(this, [this, button] {
    Note("first");
    button->SetEnabled(false);
    button->CallLater(0.5f, [button] { button->SetEnabled(true); });
  });
  button->Clicked.Add(this, [this] { Note("second"); });
  Tap("button");
  EXPECT_THAT(Happened(), ElementsAre("first", "second"));
  Tap("button");
  EXPECT_THAT(Happened(), IsEmpty()) << "A disabled button was clicked.";
  Run(0.6f);
  button->SetInteractable(false);
  Tap("button");
  EXPECT_THAT(Happened(), IsEmpty()) << "A button that isn't interactable was clicked.";
  button->SetInteractable(true);
  Tap("button");
  EXPECT_THAT(Happened(), ElementsAre("first", "second"));

  // The last tap has disabled the button once more. Enabling it here saves waiting for the timer.
  button->SetEnabled(true);
  button->Clicked.Clear();
  button->Clicked.Add(this, [this, button] {
    Note("ended");
    // The button is destroyed while it is still raising its event, which must not break the call
    // that is under way.
    button->Object().DestroyNow();
  });
  Tap("button");
  EXPECT_THAT(Happened(), ElementsAre("ended"));
}

TEST_F(ControlsTest, PressedButtonShrinksWithoutChangingItsScale) {
  const Ref<Button> button = Add<Button>("button");
  // The box reaches from -100 to 100, so this point is one unit inside its right edge. When
  // pressed, the edge moves from 100 to below 98, and the finger is then outside the shrunken
  // shape.
  const Vec2 edge = PixelOf({99, 0});
  button->Clicked.Add(this, [this] { Note("clicked"); });
  Input::Press(0, edge);
  Run(0.2f);
  EXPECT_TRUE(button->IsYielding());
  EXPECT_LT(button->PressTransform()({100, 0}).x, 98);
  // The shrinking shows up in PressTransform() alone, so a scale that other code gives the node
  // isn't overwritten.
  EXPECT_EQ(button->GetNode().LocalScale(), Vec3(1, 1, 1));
  Input::Release(0, edge);
  Run(0.5f);
  EXPECT_FALSE(button->IsYielding());
  EXPECT_THAT(Happened(), ElementsAre("clicked"))
      << "A button that shrank under the finger was not clicked at its edge.";

  Input::Press(0, edge);
  Run(0.2f);
  // Hiding the button must end the press at once, although the finger is still down.
  button->Object().SetActive(false);
  EXPECT_FALSE(button->IsYielding());
}

TEST_F(ControlsTest, OnlyOneToggleOfAGroupIsOn) {
  const Ref<ToggleGroup> group = canvas->Add<ToggleGroup>();
  std::vector<Ref<Toggle>> toggles;
  for (const char* name : {"a", "b", "c"}) {
    // The number of toggles made so far gives the position: -300, 0 and 300.
    const Ref<Toggle> toggle = Add<Toggle>(name, {-300.0f + 300.0f * static_cast<float>(toggles.size()), 0});
    toggle->SetGroup(group);
    toggle->SetMark(Scene::Create("mark", toggle->GetNode()));
    toggle->Changed.Add(this, [this, toggle](bool on) { Note(toggle->Name() + (on ? "+" : "-")); });
    toggles.push_back(toggle);
  }
  EXPECT_FALSE(group->FirstOn());
  Tap("a");
  Tap("b");
  Tap("b");
  EXPECT_THAT(Happened(), ElementsAre("a+", "a-", "b+"))
      << "The toggles were not switched as expected. A tap on the one that is on must not switch it off.";
  toggles[2]->SetOn(true);
  // The second call changes nothing, so it must not raise another "c+".
  toggles[2]->SetOn(true);
  EXPECT_THAT(Happened(), ElementsAre("b-", "c+"))
      << "Switching a toggle on by code didn't switch off the others.";
  EXPECT_EQ(group->FirstOn(), toggles[2]);
  EXPECT_TRUE(Object("c/mark")->ActiveSelf());
  EXPECT_FALSE(Object("b/mark")->ActiveSelf());

  // Code may switch off the last toggle even while the group may not be empty. That rule only
  // holds back taps.
  toggles[2]->SetOn(false);
  EXPECT_FALSE(group->FirstOn());
  group->SetMayBeEmpty(true);
  Tap("b");
  Tap("b");
  EXPECT_THAT(Happened(), ElementsAre("c-", "b+", "b-"));

  // If a toggle was switched on while it was hidden, it is still switched off when another toggle of its
  // group is switched on.
  toggles[0]->Object().SetActive(false);
  toggles[0]->SetOn(true);
  toggles[1]->SetOn(true);
  toggles[0]->Object().SetActive(true);
  EXPECT_EQ(group->FirstOn(), toggles[1]);
  toggles[1]->Object().DestroyNow();
  EXPECT_FALSE(group->FirstOn());
}

TEST_F(ControlsTest, SliderFillFollowsItsValue) {
  const Ref<Slider> bar = Add<Slider>("bar");
  const Ref<Image> fill = AddBox("fill", bar->Object(), Blue);
  fill->GetRect()->SetAnchors({0, 0}, {1, 1});
  fill->GetRect()->Stretch();
  bar->SetFill(fill->GetRect());
  struct Case {
    float value, width;
  };
  // The fill is as wide as the value's share of the 200 units: 0.25 gives 50. Values are limited
  // to 0 to 1, so 7 fills the bar and -1 empties it, and NAN counts as 0.
  for (const Case& one : {Case{0.25f, 50}, Case{7, 200}, Case{-1, 0}, Case{NAN, 0}}) {
    bar->SetValue(one.value);
    EXPECT_EQ(fill->GetRect()->Size().x, one.width) << one.value;
  }
  // For an image of this type, the slider sets the fill amount instead of the width.
  fill->SetType(ImageType::Filled);
  bar->SetValue(0.5f);
  EXPECT_EQ(fill->FillAmount(), 0.5f);
}

TEST_F(ControlsTest, TypedTextGoesToTheFocusedInput) {
  const Ref<TextInput> name = Add<TextInput>("name"), word = Add<TextInput>("word", {0, 300});
  name->Changed.Add(this, [this](const std::string& text) { Note(text); });
  const Ref<Text> label = Scene::Create("label", word->GetNode())->Add<Text>();
  const Ref<Text> placeholder = Scene::Create("placeholder", word->GetNode())->Add<Text>();
  word->SetLabel(label);
  word->SetPlaceholder(placeholder);
  word->SetHidesText(true);
  // No input has the focus yet, so this text must be dropped and not kept for the input that is
  // tapped next.
  Input::Type("lost");
  Frame();

  Tap("name");
  // One backspace removes the whole family, though it consists of several code points, and the
  // other removes the "é". The tab isn't added to the text. All of it arrives in one frame and
  // raises a single event with the result "Zo".
  Input::Type("Zoé👨‍👩‍👧\b\b\t");
  Frame();
  EXPECT_THAT(Happened(), ElementsAre("Zo"));
  Tap("word");
  EXPECT_EQ(TextInput::Focused(), word);
  EXPECT_FALSE(placeholder->Object().ActiveSelf());
  // The backspace meets an empty text and does nothing. The line break ends the input, so "more"
  // is dropped. The four characters of "<b>é" appear as four dots.
  Input::Type("\b<b>é\nmore");
  Frame();
  EXPECT_EQ(word->GetText(), "<b>é");
  EXPECT_EQ(label->GetText(), "••••");
  EXPECT_FALSE(TextInput::Focused()) << "The input is still focused after a line break was typed.";

  word->SetText("");
  EXPECT_TRUE(placeholder->Object().ActiveSelf());
  Tap("name");
  Tap(PixelOf({500, 900}));
  EXPECT_FALSE(TextInput::Focused()) << "The input is still focused after a tap beside it.";
  Tap("name");
  // Hiding the input must take its focus away, or the next text would still reach it.
  name->Object().SetActive(false);
  Input::Type("lost");
  Frame();
  EXPECT_EQ(name->GetText(), "Zo");
}

TEST_F(ControlsTest, ComposedTextIsShownButNotPartOfTheText) {
  const Ref<TextInput> input = Add<TextInput>("input");
  const Ref<Text> label = Scene::Create("label", input->GetNode())->Add<Text>();
  input->SetLabel(label);
  input->Entered.Add(this, [this, input] { Note(input->GetText()); });
  Tap("input");
  Input::Type("<b>");
  Input::Compose("한");
  Run(0.1f);
  EXPECT_EQ(input->GetText(), "<b>");
  EXPECT_THAT(label->GetText(), EndsWith("<u>한</u>|"));
  // Five characters are visible: the three of "<b>", the composed one and the caret. Only the
  // underline tags, which the input itself adds, are read as markup.
  EXPECT_EQ(CountCharacters(TextLines(label->GetText(), {}, 0).rich.text), 5)
      << "Typed tags are hidden instead of shown as text.";
  EXPECT_EQ(label->PreferredWidth(), TextLines(label->GetText(), {}, 0).size.x);
  // Finishing a composition takes two steps: the composed text is emptied, then the final text is
  // typed. The line break raises Entered, by which time the text must be complete.
  Input::Compose("");
  Input::Type("한\n");
  Run(0.1f);
  EXPECT_EQ(label->GetText(), "<b>한");
  EXPECT_THAT(Happened(), ElementsAre("<b>한"));
}

TEST_F(ControlsTest, EndOfALongTextStaysVisibleWhileTyping) {
  const Ref<TextInput> input = Add<TextInput>("input");
  const Ref<Text> label = Scene::Create("label", input->GetNode())->Add<Text>();
  // At 180 units, the label has room for "Zoé" but not for the longer text typed later.
  label->GetRect()->SetSizeDelta({180, 80});
  label->SetAlignment(HorizontalAlign::Center);
  input->SetLabel(label);
  Tap("input");
  Input::Type("Zoé");
  Frame();
  EXPECT_EQ(label->GetHorizontalAlign(), HorizontalAlign::Center);
  Input::Type(" of the house on the hill");
  Run(0.6f);
  // Aligning the overlong text to the right keeps its end and the caret in view. The label's own
  // alignment must come back when the input loses the focus.
  EXPECT_EQ(label->GetHorizontalAlign(), HorizontalAlign::Right);
  EXPECT_EQ(label->GetText(), "Zoé of the house on the hill|")
      << "The text has no room for the caret while the caret isn't lit.";
  EXPECT_EQ(label->LineCount(), 1);
  input->Unfocus();
  EXPECT_EQ(label->GetHorizontalAlign(), HorizontalAlign::Center);
}

}  // namespace tansy

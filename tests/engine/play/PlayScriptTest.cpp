/*
 * Plays short scripts of player actions against scenes that each test builds, and compares the
 * problem that comes back, where an empty string means success. `Play` parses the text, runs it on
 * the fixture's one `ScriptPlayer` and returns the problem, so a finger held down by one call is
 * still down in the next. Taps and drops on a `Thing` reach the list `happened` through the global
 * `Heard`, which the fixture sets before a test adds its first `Thing`.
 */
#include <gmock/gmock.h>

#include "base/Errors.h"
#include "base/Log.h"
#include "engine/assets/Texts.h"
#include "engine/core/Clock.h"
#include "engine/files/Files.h"
#include "engine/input/Pointer.h"
#include "engine/play/PlayScript.h"
#include "engine/play/ScriptPlayer.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Text.h"

namespace tansy {

using ::testing::ElementsAre;
using ::testing::HasSubstr;

namespace {

std::vector<std::string>* Heard;

struct Thing : Component {
  /// The number of taps after which the object logs an error.
  int patience = 1000;

  void OnTap(PointerEvent& event) override {
    // A tap event that belongs to a drag isn't noted, so a drag leaves only its "drop" line.
    if (event.dragging) return;
    Heard->push_back("tap " + Object().Path());
    // The count goes on below zero, so the error is logged once: with a patience of 5, at the
    // fifth tap and not at the sixth.
    if (--patience == 0) Log::Error(Name() + " has had enough");
  }
  void OnDragMove(PointerEvent& event) override {
    GetNode().SetPosition(Screen::ToCanvasPlane(event.position));
  }
  void OnDragEnd(PointerEvent&) override { Heard->push_back("drop " + Name()); }
};

}  // namespace

class PlayScriptTest : public InterfaceTest {
 protected:
  PlayScriptTest() { Heard = &happened; }

  /// Plays a script and returns its problem; empty if there was none.
  std::string Play(const std::string& text) {
    // The constructor throws a `FormatError` for a text that it can't parse. `Problem` therefore
    // only tells what went wrong while the script ran.
    PlayScript script(text);
    script.Run(player);
    return script.Problem();
  }
  std::string PictureFolder() const { return PersistentFolder() + "/pictures"; }

  Ref<SceneObject> canvas = AddCanvas("Canvas");
  ScriptPlayer player{PictureFolder(), [this] { Note("opened"); }};
};

TEST_F(PlayScriptTest, ExpectFailsUnlessTheObjectIsVisible) {
  AddBox("Shown", canvas, Red, {0, 300});
  AddBox("Clear", canvas, Red.WithAlpha(0));
  AddBox("Beside", canvas, Red, {900, 0});
  AddBox("Covered", canvas, Red, {0, -300});
  // Lies at the same place as "Covered" and is added after it, so it is drawn on top.
  AddBox("Cover", canvas, Green, {0, -300});
  AddBox("Off", canvas, Red)->Object().SetActive(false);
  const Ref<Image> group = AddBox("Group", canvas, Red, {0, 600});
  AddBox("Faded", group->Object().GetNode().Object(), Blue);
  group->Object().Add<CanvasGroup>()->SetAlpha(0);
  const Ref<Image> window = AddBox("Window", canvas, Red, {-300, 0});
  window->Object().Add<Mask>();
  AddBox("ScrolledAway", window->Object().GetNode().Object(), Blue, {0, 250});
  Frame();

  EXPECT_EQ(Play("expect Shown\nexpect Canvas/Cover\nexpect Window"), "");
  for (const char* hidden : {"Clear", "Beside", "Covered", "Faded", "ScrolledAway"})
    EXPECT_EQ(Play(std::string("expect ") + hidden),
              std::string("Line 1: ") + hidden + " is there, but covered, clear or beside the screen");
  EXPECT_EQ(Play("expect Off"), "Line 1: Off is not active");
  EXPECT_EQ(Play("\nuntil Nothing"), "Line 2: after a minute there is no Nothing");
}

TEST_F(PlayScriptTest, PathsBeginAtAnyObject) {
  for (const char* name : {"Order 1", "Order 2"}) {
    // `name[6]` is the digit in "Order 1". The canvas is 1080 by 1920 units with its origin in the
    // centre, so the second order at x = 300 is hit by the script's "tap 840 960": 540 + 300 and
    // 960 + 0.
    const Ref<SceneObject> order =
        AddBox(name, canvas, Red, {name[6] == '1' ? -300.0f : 300.0f, 0})->GetNode().Object();
    const Ref<SceneObject> button = AddBox("btn_Serve", order, Blue, {0, 0}, {80, 80})->GetNode().Object();
    button->Add<Thing>();
    // The label is a child of the button, yet the script calls it "Order 2/Label": a path may
    // leave out the objects in between.
    Scene::Create("Label", button->GetNode())->Add<Text>()->SetText(name);
  }
  // Two objects are called btn_Serve. With a text after "=", it is enough that one of them shows
  // it, here the second; a tap without further detail goes to the first.
  EXPECT_EQ(Play("expect Order 2/Label = Order 2\n"
                 "expect btn_Serve = Order 2\n"
                 "tap Order 2/btn_Serve\n"
                 "tap btn_Serve\n"
                 "tap 840 960   # the second order again"),
            "");
  EXPECT_THAT(happened, ElementsAre("tap Canvas/Order 2/btn_Serve", "tap Canvas/Order 1/btn_Serve",
                                    "tap Canvas/Order 2/btn_Serve"));
  EXPECT_EQ(Play("expect Order 1/btn_Serve = Order 2"), "Line 1: Order 1/btn_Serve shows \"Order 1\"");

  // The veil is only half opaque, so the button can still be seen, but it no longer receives the
  // tap.
  AddBox("Veil", canvas, Blue.WithAlpha(0.5f), {0, 0}, {1080, 1920});
  EXPECT_EQ(Play("tap btn_Serve"), "Line 1: btn_Serve lies under Canvas/Veil");
}

TEST_F(PlayScriptTest, HeldDragShowsInAPictureUntilItIsReleased) {
  AddBox("Egg", canvas, Red, {-300, 0})->Object().Add<Thing>();
  AddBox("Nest", canvas, Green, {300, 0}, {480, 300});
  EXPECT_EQ(Play("window 1280 800\n"
                 "hold Egg to 540 1600\n"
                 "picture held.png\n"),
            "");
  EXPECT_THAT(happened, ElementsAre());
  // The refused tap must leave the held finger as it is, because the release below still has to
  // drop the egg.
  EXPECT_EQ(Play("tap Nest"), "Line 1: the finger is still down");
  EXPECT_EQ(Play("release"), "");
  EXPECT_THAT(happened, ElementsAre("drop Egg"));

  const std::shared_ptr<const Texture> picture = Texture::Load(PictureFolder() + "/held.png");
  ASSERT_TRUE(picture);
  ASSERT_EQ(picture->Width(), 1280);
  ASSERT_EQ(picture->Height(), 800);
  // The game fills the middle of the saved picture. One unit of the interface is 800 / 1920 pixels there.
  EXPECT_EQ(picture->Get(640, 800 * 1600 / 1920).r, 255) << "The dragged egg isn't in the picture.";
  // The nest's centre is 300 units right of the middle, which is 300 * 800 / 1920 = 125 pixels, so
  // x is 765.
  EXPECT_EQ(picture->Get(640 + 300 * 800 / 1920, 400).g, 255) << "The nest isn't in the picture.";
  // The game is 1080 * 800 / 1920 = 450 pixels wide and ends at x = 865, so 960 lies beside it.
  // The nest reaches exactly to the game's edge (300 + 240 = 540 units), hence the green there,
  // which has to be darker than the nest itself.
  EXPECT_GT(picture->Get(960, 400).g, 60)
      << "The picture isn't continued beside the game, or is too dark there.";
  EXPECT_LT(picture->Get(960, 400).g, 255);
}

TEST_F(PlayScriptTest, AwayMovesTheClockAndReopensTheGame) {
  const DateTime before = Clock::UtcNow();
  EXPECT_EQ(Play("wait 2.5\naway 3600\nwait 1"), "");
  EXPECT_THAT(happened, ElementsAre("opened"));
  // 2.5 + 3600 + 1 seconds make 3603.5, which is within the tolerance.
  EXPECT_NEAR((Clock::UtcNow() - before).TotalSeconds(), 3604, 1);

  const DateTime afterwards = Clock::UtcNow();
  Restart();
  EXPECT_GE(Clock::UtcNow(), afterwards) << "The clock went back after a restart.";
  EXPECT_EQ(Play("language German"), "");
  EXPECT_EQ(Texts::Current().code, "de");
  EXPECT_THAT(Play("language xx"), HasSubstr("only en es de"));
  ExpectError("There is no scene Nowhere");
  EXPECT_THAT(Play("scene Nowhere"), HasSubstr("there is no scene Nowhere"));
}

TEST_F(PlayScriptTest, RoamReportsAnErrorWithItsSeedAndSteps) {
  // Replaces the canvas by a fresh one with four things at the heights -450, -150, 150 and 450.
  // The old canvas is destroyed at once, so that no thing of an earlier run can be tapped.
  const auto build = [this](int patience) {
    for (const auto& root : Scene::Roots())
      if (root->Name() == "Canvas") root->DestroyNow();
    canvas = AddCanvas("Canvas");
    for (int i = 0; i < 4; ++i)
      AddBox("Thing " + std::to_string(i), canvas, Red, {0, 300.0f * static_cast<float>(i) - 450})
          ->Object()
          .Add<Thing>()
          ->patience = patience;
  };
  build(1000);
  EXPECT_EQ(Play("roam 60 1"), "");
  EXPECT_GT(happened.size(), 20u);

  std::vector<std::string> problems;
  for (int run = 0; run < 2; ++run) {
    // Both runs need the same start, including the patience that the first run has used up.
    build(5);
    ExpectError("has had enough");
    problems.push_back(Play("roam 600 7"));
  }
  EXPECT_THAT(problems[0], HasSubstr("seed 7 met an error after"));
  EXPECT_THAT(problems[0], HasSubstr("has had enough"));
  EXPECT_THAT(problems[0], HasSubstr("  # Canvas/Thing "));
  EXPECT_EQ(problems[0], problems[1]) << "Two runs with the same seed did different things.";

  // The recorded steps lead to the same error again. It is logged, but it is no problem of an
  // ordinary script, so `Play` returns an empty string.
  build(5);
  ExpectError("has had enough");
  EXPECT_EQ(Play(*Files::Read(PictureFolder() + "/roam-7.txt")), "")
      << "The recorded steps can't be played as a script.";
}

TEST_F(PlayScriptTest, MistakesNameTheLine) {
  for (const auto& [text, problem] : std::initializer_list<std::pair<const char*, const char*>>{
           {"wait 1\n\ndance", "Line 3: \"dance\" is nothing that a player does."},
           {"wait long", "Line 1: \"long\" is no number of seconds."},
           {"drag A", "Line 1: a name is missing."},
           {"window 1920", "Line 1: \"\" is no whole number."},
           {"picture letter.txt", "Line 1: the name of a picture ends with .png."}}) {
    try {
      // Only the constructor is called: mistakes are found before any step is played.
      PlayScript script(text);
      ADD_FAILURE() << text;
    } catch (const FormatError& error) {
      EXPECT_EQ(error.Message(), problem);
    }
  }
}

}  // namespace tansy

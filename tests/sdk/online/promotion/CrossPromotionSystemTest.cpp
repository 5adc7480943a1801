/*
 * Checks the list of promoted apps and the panel that opens when the player comes back after a
 * long time. The first test replaces the list by parsing texts and reads single entries back. The
 * second one moves the clock, opens the panel and uses its slides, its store button and its close
 * button by touch.
 */
#include "engine/ui/Text.h"
#include "sdk/online/promotion/CrossPromotionSystem.h"
#include "sdk/online/promotion/resume/PloverUI_ResumePromotion.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class CrossPromotionSystemTest : public GameTest {
 protected:
  CrossPromotionSystem& system = *CrossPromotionSystem::Instance();
};

TEST_F(CrossPromotionSystemTest, RunningAppIsLeftOutOfTheList) {
  EXPECT_TRUE(system.InitSuccess());
  EXPECT_EQ(system.GetLocalizedText(system.TryGetCurrentAppInfo()->nameKey), "Tansy Brae");

  // Two entries share the id brae.a, and only the second has pictures. The last entry has pictures
  // too, but its id is invalid, so one app is left to show.
  system.Parse(R"({"texture_url": "https://p", "localize": {"a": {"de": "A", "en": "An A"}}, "app_info": [
      {"android": "brae.a", "ios": "7", "name": "a"},
      {"android": "brae.a", "more_game": {"bg": "bg.png", "icon": "i.png", "banner": ""}},
      {"android": "other", "ios": "com.tansy.brae"},
      {"android": "evil/../b", "more_game": {"bg": "1", "icon": "2", "banner": "3"}}]})");
  EXPECT_FALSE(system.CanShowCurrentAppInfo()) << "The entry has no name, so it must not be shown.";
  EXPECT_EQ(system.GetShowMoreGameAppInfo().size(), 1u);
  EXPECT_EQ(system.GetCrossPromoteBgUrl("brae.a"), "https://p/bg.png")
      << "The first entry with a background must be used.";
  // An empty banner must stay empty and not become the bare address of the folder.
  EXPECT_EQ(system.GetCrossPromoteBannerUrl("brae.a"), "");
  // The key "a" has an English text, while the unknown key "b" is returned as it is. Together they
  // give "An Ab".
  EXPECT_EQ(system.GetLocalizedText("a") + system.GetLocalizedText("b"), "An Ab");

  const size_t noted = Phone().LoggedCalls().size();
  system.GetMoreGameApp("7");
  system.GetMoreGameApp("other");
  EXPECT_EQ(Phone().LoggedCalls().size(), noted + 2)
      << "The first call must be reported and open the store. The second one must do nothing.";
  // Each of these texts must also undo the success of the list that was parsed before.
  for (const char* text : {"", "oops", R"({"app_info": 3})", "{}"}) {
    system.Parse(text);
    EXPECT_FALSE(system.InitSuccess()) << text;
  }
}

TEST_F(CrossPromotionSystemTest, PromotionOpensWhenThePlayerReturnsAfterHours) {
  EXPECT_FALSE(system.CanShowResumePromotion()) << "The first call must only start the waiting time.";
  // The waiting time ends between 21590 and 21610 seconds, which is around six hours (21600
  // seconds).
  Engine::Step(21590);
  EXPECT_FALSE(system.CanShowResumePromotion());
  Engine::Step(20);
  system.Start(system.CheckCanShow());
  Run(1);
  // The steps below need the open panel, so the test stops here if it is missing.
  ASSERT_TRUE(system.IsShowingResumePromotion());
  EXPECT_FALSE(system.CanShowResumePromotion()) << "The panel must not open again so soon.";

  const auto title = [this] { return Object("Sheet/Ribbon/Title")->Get<Text>()->GetText(); };
  const std::string first = title();
  Run(3);
  const std::string second = title();
  EXPECT_NE(first, second) << "The next slide was not shown.";
  const Vec2 middle = MiddleOf(*Object("Slides"));
  Drag(middle, middle + Vec2(60, 0));
  Run(0.5f);
  EXPECT_EQ(title(), first) << "A short swipe must also show the previous slide.";
  // By now 3.5 seconds have passed since the swipe, although a slide otherwise changes within 3
  // seconds. After 2 more seconds it must have changed.
  Run(3);
  EXPECT_EQ(title(), first) << "The slides must not change by themselves shortly after a swipe.";
  Run(2);
  EXPECT_EQ(title(), second);

  const size_t noted = Phone().LoggedCalls().size();
  // Only the height is taken from the button. The x of the middle makes the tap land on the slide
  // that is in view.
  Tap(Vec2(middle.x, MiddleOf(*Object("Breath/btn")).y));
  ASSERT_GT(Phone().LoggedCalls().size(), noted);
  EXPECT_TRUE(Phone().LoggedCalls()[noted].starts_with("openPromoteUrl com.tansy."))
      << Phone().LoggedCalls()[noted];
  Tap("Sheet/btn_close");
  Run(0.5f);
  EXPECT_FALSE(system.IsShowingResumePromotion());
}

}  // namespace
}  // namespace tansy

/*
 * Tests where a rating leads: good ones to the app's page in the store, others to a form for
 * feedback. Rate goes through the panel once and tells the result from the phone's log of calls or
 * from the open panels. The steps of the test build on each other, since the last rating is
 * remembered.
 */
#include <algorithm>

#include "engine/ui/controls/TextInput.h"
#include "game/profile/rating/UIPanel_Evaluate.h"
#include "game/profile/settings/AppPages.h"
#include "support/GameTest.h"

namespace tansy {

class UIPanel_EvaluateTest : public GameTest {
 protected:
  /// Opens the panel, taps the star with this number (none for 0), and sends the rating. Returns what opens
  /// then.
  std::string Rate(int stars) {
    const auto visits = [] {
      return std::ranges::count(Phone().LoggedCalls(), "getApp brae.tansy", [](const std::string& call) {
        return call.substr(0, std::string("getApp brae.tansy").size());
      });
    };
    // The log keeps the visits of earlier ratings, so only a higher count shows that this one
    // opened the store.
    const auto before = visits();
    Show<UIPanel_Evaluate>();
    if (stars > 0) Tap("btn_Star/" + std::to_string(stars));
    Tap("UIPanel_Evaluate/btn_Rate");
    Run(1);
    if (visits() > before) return "store";
    return Eye::FindAll("UIPanel_Suggest").empty() ? "nothing" : "feedback";
  }
};

TEST_F(UIPanel_EvaluateTest, GoodRatingsOpenTheStoreAndOthersAskForFeedback) {
  bool isSent = false;
  // The flag stays set once a feedback message has passed, so it must still be false after the
  // attempt with an empty text.
  Phone().Staging = [&isSent](const NativeSdk::Message& message) {
    isSent |= message.text.starts_with("admin-send_rate_feedback|");
  };
  EXPECT_EQ(Rate(0), "nothing") << "Without a page in the store, nothing must open.";
  AppPages::RatedApp = "brae.tansy";
  EXPECT_EQ(Rate(0), "store");
  EXPECT_EQ(Rate(4), "store");
  EXPECT_EQ(Rate(3), "feedback");
  Tap("UIPanel_Suggest/btn_Rate");
  Run(1);
  EXPECT_FALSE(isSent) << "An empty text was sent as feedback.";
  // No star is tapped here, so the 3 stars from before still count. The same call opened the store
  // earlier.
  EXPECT_EQ(Rate(0), "feedback") << "The last rating must decide what opens.";
  // The quotation marks check that a text which needs escaping in JSON is sent, too.
  Object("UIPanel_Suggest/t_Suggest")->Get<TextInput>()->SetText("More \"sheep\"");
  Tap("UIPanel_Suggest/btn_Rate");
  Run(1);
  EXPECT_TRUE(isSent);
  EXPECT_FALSE(UISystem::Instance().HasUI());
  AppPages::RatedApp = "";
}

}  // namespace tansy

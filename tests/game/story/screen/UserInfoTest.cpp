/*
 * Checks the bar with hearts, coins and stars at the top of the story screen. `UserInfo` decides
 * from a list of requests which counters are visible, while the views of gold and stars work out
 * their own texts from the user model. The tests build the bar from a small template and read the
 * visible result through `Shown` and `TextOf`.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/ui/Text.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/screen/GoldPropertyView.h"
#include "game/story/screen/StarPropertyView.h"
#include "game/story/screen/UserInfo.h"
#include "game/story/staging/ScreenEvents.h"
#include "game/story/user/UserModel.h"

namespace tansy {
namespace {

// The names in the components refer to the objects below them, and "." to the object itself.
// "Gold" shows and hides with actions that have no effect over time, so `Shown` can be read right
// after a request without running a frame. The curve holds pairs of time and alpha: the text is
// invisible at the start, opaque in the middle and invisible again at the end.
constexpr const char* Bar = R"({
  "UserInfo": {"goldView": "Gold", "goldPropertyView": "Gold", "goldPlusView": "GoldPlus",
               "starView": "Star", "starPropertyView": "Star", "_defaultEnergyPropertyView": "Heart"},
  "children": {
    "Heart": {"UIElementEffect": {}, "EnergyPropertyBaseView": {"effectView": ".", "plusView": "HeartPlus"},
              "children": {"HeartPlus": {}}},
    "Gold": {"UIElementEffect": {"activeChange": true},
             "UIElementEffectNoneAction": [{"role": "Show"}, {"role": "Hide"}],
             "GoldPropertyView": {"text": "Coins", "icon": "Coin"},
             "children": {"Content": {"children": {"Coin": {}, "GoldPlus": {}, "Coins": {"Text": ""}}}}},
    "Star": {"UIElementEffect": {}, "StarPropertyView": {"text": "Stars", "icon": "Star1", "decreaseNumEff": "Less",
                                                         "dereaseAlphaCurve": [[0, 0], [0.5, 1], [1, 0]]},
             "children": {"Star1": {}, "Stars": {"Text": ""}, "Less": {"Text": ""}}}}})";

class UserInfoTest : public ContentTest {
 protected:
  UserInfoTest() : ContentTest({{"templates/Bar.json", Bar}}) {
    // Prevent the game from saving. It would need its tables, which are missing in this test.
    GameManager::Instance()->HoldSaves(true);
    // The user model is put in place before the bar is created, so the views find one from the
    // start.
    GameManager::Instance()->User = UserModel::Create(true, {});
    bar_ = Assets::Instantiate("Bar")->Get<UserInfo>();
    gold_ = Object("Gold")->Get<GoldPropertyView>();
    stars_ = Object("Star")->Get<StarPropertyView>();
  }

  // Each call makes a separate request. A test must keep the pointer if it wants to hide that
  // request later.
  static UserInfo::Params Wish(UserInfoParams params) { return std::make_shared<UserInfoParams>(params); }
  /// Returns "coins" if the counter of coins is visible, and "+" if its plus button is.
  std::string Shown() {
    std::string shown;
    if (Object("Gold/Content")->ActiveSelf()) shown = "coins";
    return Object("GoldPlus")->ActiveSelf() ? shown + "+" : shown;
  }
  std::string TextOf(const char* label) { return Object(label)->Get<Text>()->GetText(); }

  Ref<UserInfo> bar_;
  Ref<GoldPropertyView> gold_;
  Ref<StarPropertyView> stars_;
};

TEST_F(UserInfoTest, LatestRequestDecidesWhatTheBarShows) {
  const UserInfo::Params map = Wish(UserInfoParams(true));
  const UserInfo::Params popup = Wish({true, false}), other = Wish(UserInfoParams(false));
  EXPECT_EQ(UserInfo::Current(), bar_);
  Note(Shown());
  bar_->SetBase(map);
  Note(Shown());
  bar_->Show(popup);
  Note(Shown());
  bar_->Show(other);
  Note(Shown());
  // Asking again with the same request moves it to the top instead of adding it twice. The one
  // `Hide` after it is therefore enough to bring back `other`, which shows nothing.
  bar_->Show(popup);
  Note(Shown());
  bar_->Hide(popup);
  Note(Shown());
  // `popup` is already gone, so this changes nothing. Once `other` is hidden too, the base from
  // `SetBase` decides again, and the plus button returns.
  bar_->Hide(popup);
  bar_->Hide(other);
  Note(Shown());
  EXPECT_EQ(happened, (std::vector<std::string>{"", "coins+", "coins", "", "coins", "", "coins+"}));
  EXPECT_EQ(Wish({true, false})->ToString(),
            "[UserInfoParams]showHeart = True, showHeartPlus = False, showGold = True, showGoldPlus = False, "
            "showStar = True");
}

TEST_F(UserInfoTest, SceneTriggeredTwiceMakesOneRequest) {
  bar_->SetBase(Wish(UserInfoParams(true)));
  const Ref<UserInfoEvent> scene = Scene::Create("Scene")->Add<UserInfoEvent>();
  scene->Trigger();
  scene->Trigger();
  EXPECT_EQ(Shown(), "coins");
  // Destroying the scene withdraws its request. Had the second trigger made another one, the plus
  // button would still be missing afterwards.
  scene->Object().Destroy();
  Frame();
  EXPECT_EQ(Shown(), "coins+");
}

TEST_F(UserInfoTest, AmountOnItsWayShowsOnceItArrives) {
  GameManager::Instance()->User->AddCash(1234567);
  gold_->onDelayComplete.Add(this, [this] { Note("arrived"); });
  gold_->onDelayInfoChanged.Add(this, [this] { Note(Shown() + " " + TextOf("Coins")); });

  const auto first = gold_->AddDelayInfo(1, 1234000);
  gold_->AddDelayInfo(1, 67);
  // This amount is already on its way. Adding it again changes neither the counter nor the list of
  // reports.
  gold_->AddDelayInfo(first);
  Run(1.1f);
  EXPECT_FALSE(gold_->HasDelayInfo());

  // The argument `true` means that it isn't known when the amount arrives. The counter leaves the amount out
  // until `RemoveDelayInfo` is called.
  const auto unsure = gold_->AddDelayInfo(0, 1234567, true);
  Run(1);
  // Nothing has arrived during the second that passed, so the amount is still there to be removed.
  // The second removal finds nothing, and clearing an empty list reports no change.
  EXPECT_TRUE(gold_->RemoveDelayInfo(unsure));
  EXPECT_FALSE(gold_->RemoveDelayInfo(unsure));
  gold_->ClearDelayValues();
  // The last three entries have no "coins" because the counter is hidden by then. An amount
  // without a known arrival lowers the text to 1234567 - 1234567 = 0 but doesn't bring the counter
  // up. Large amounts are cut to "999999+".
  EXPECT_EQ(happened,
            (std::vector<std::string>{"coins 567", "coins 500", "arrived", " 999999+", " 0", " 999999+"}));
}

TEST_F(UserInfoTest, SpentStarsAreShownForTwoSeconds) {
  GameManager::Instance()->User->Stars().SetBase(150);
  EXPECT_EQ(TextOf("Stars"), "99+");
  stars_->Decrease(0);
  EXPECT_FALSE(Object("Less")->ActiveSelf());
  stars_->Decrease(3);
  EXPECT_EQ(TextOf("Less"), "-3");
  // One second is half of the two seconds, where the curve in the template reaches an alpha of 1.
  Run(1);
  EXPECT_NEAR(Object("Less")->Get<Text>()->Alpha(), 1, 0.01f);
  Run(1.1f);
  EXPECT_FALSE(Object("Less")->ActiveSelf());
  EXPECT_FALSE(stars_->IsActive() || gold_->IsActive())
      << "The counters must not run in each frame while nothing changes.";
}

}  // namespace
}  // namespace tansy

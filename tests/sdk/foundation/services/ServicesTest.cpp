/*
 * Tests the services that connect the game with its SDK: analytics events, error reports, remote
 * config, play time and support replies, as well as the dictionary type that is saved as two
 * lists. Most tests call a service and compare what reached the simulated device, the error log or
 * a callback. The fixture supplies the remote values before a test starts. Tests that depend on
 * time move the engine on with `Step` or `Run`, so they don't wait for real seconds.
 */
#include <gmock/gmock.h>
#include <set>

#include "base/Errors.h"
#include "base/Numbers.h"
#include "engine/core/Clock.h"
#include "engine/web/Web.h"
#include "sdk/foundation/SdkTest.h"
#include "sdk/foundation/services/AnalyticsUtils.h"
#include "sdk/foundation/services/LogUtils.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"
#include "sdk/foundation/services/SDKHelper.h"
#include "sdk/foundation/services/SerializableDictionary.h"

namespace tansy::Osprey {

using testing::ElementsAre;
using testing::IsEmpty;

class ServicesTest : public SdkTest {
 protected:
  // The group values are texts that contain JSON lists. "group_none" holds an empty list, and the
  // list in "group_bad" isn't closed, which makes it unreadable.
  ServicesTest()
      : SdkTest(
            R"({"number": 7, "word": "abc", "group_fruit": "[\"Apple\", \"Pear\"]", "group_none": "[]", "group_bad": "[1"})") {
  }
};

// --- Analytics and reports ---------------------------------------------------------

TEST_F(ServicesTest, EventParametersAreSentAsPairs) {
  using Analytics::AnalyticsUtils;
  // Names and values are joined with commas, so the comma in "x,y" is replaced by a hyphen. The
  // name is trimmed, the empty parameter "b" is left out, and the event without a name further
  // below isn't sent.
  AnalyticsUtils::TrackEvent(" click_promote_link ", {{"a", "1"}, {"b", ""}, {"c", "x,y"}});
  AnalyticsUtils::TrackEvent("plain");
  AnalyticsUtils::TrackEvent("", {{"a", "1"}});
  // A value of 0 together with `true` sends nothing. The same value with `false` is sent, and so
  // is 2.5 with `true`.
  AnalyticsUtils::TrackActivityEvent("label", "catalog", 0, true);
  AnalyticsUtils::TrackActivityEvent("label", "catalog", 0, false);
  AnalyticsUtils::TrackActivityEvent("label", "catalog", 2.5f, true);
  EXPECT_THAT(Noted(), ElementsAre("trackEvent click_promote_link,a,1,c,x-y,", "trackEvent plain,",
                                   "trackActivityEvent label,catalog,0,false",
                                   "trackActivityEvent label,catalog,2.5,true"));
}

TEST_F(ServicesTest, ErrorReportsNameTheAccount) {
  // As long as no account getter is set, the report contains the fixed text "unknow" as the user.
  ExpectError("msg:[Board] lost, uid:unknow");
  LogUtils::LogErrorToSDK("[Board] lost");
  *LogUtils::AccountId = [] { return "player-7"; };
  ExpectError("msg:[Board] lost, uid:player-7, e:no cell ,stack:");
  const UsageError error("no cell");
  LogUtils::LogErrorToSDK("[Board] lost", &error);
  // The stack is part of the message, but the whole entry may contain at most two line breaks.
  EXPECT_LE(std::count(log.back().begin(), log.back().end(), '\n'), 2);
  // No error is expected for an empty message, nor for a null error in the next line.
  LogUtils::LogErrorToSDK("");
  LogUtils::LogErrorToSDK("[Board] lost", nullptr);
  ExpectError("message:[Board] e:no cell stack:");
  LogUtils::ErrorMessage(error, "[Board]");
}

// --- Remote config -----------------------------------------------------------------

TEST_F(ServicesTest, RemoteValuesAreCachedUntilTheNextUpdate) {
  using RemoteConfig::RemoteConfigSystem;
  EXPECT_EQ(RemoteConfigSystem::GetRemoteConfig_Int("number"), 7);
  // The second argument, 5, isn't returned for a missing key. The result is 0.
  EXPECT_EQ(RemoteConfigSystem::GetRemoteConfig_Int("absent", 5), 0);
  EXPECT_EQ(RemoteConfigSystem::GetRemoteConfig_String("other"), "");
  EXPECT_EQ(RemoteConfigSystem::GetRemoteConfig_String("word"), "abc");
  // "abc" is not a number, so it is read as 0. The cache then contains this 0 until the next update, even for
  // callers who read the value as text.
  EXPECT_EQ(RemoteConfigSystem::GetRemoteConfig_Int("word"), 0);
  EXPECT_EQ(RemoteConfigSystem::GetRemoteConfig_String("word"), "0");
  // This message from the device empties the cache, so "word" is read afresh as text.
  device->Send("onRemoteConfigPrepared");
  Run(0.1f);
  EXPECT_EQ(RemoteConfigSystem::GetRemoteConfig_String("word"), "abc");
}

TEST_F(ServicesTest, OneRewardOfAGroupIsDrawn) {
  using RemoteConfig::RemoteConfigGroupReward;
  // With two equally likely rewards, the chance that 50 draws miss one of them is about 2 in
  // 10^15. The set is sorted, which makes the expected order fixed.
  std::set<std::string> drawn;
  for (int i = 0; i < 50; ++i)
    drawn.insert(RemoteConfigGroupReward::TryGetOneInGroupReward_ByRandom("group_fruit"));
  EXPECT_THAT(drawn, ElementsAre("Apple", "Pear"));
  // Only the unreadable list reports an error. The other three names give an empty text silently.
  ExpectError("group_bad");
  for (const char* name : {"group_none", "group_absent", "group_bad", "word"})
    EXPECT_EQ(RemoteConfigGroupReward::TryGetOneInGroupReward_ByRandom(name), "") << name;
}

// --- Engagement and support ----------------------------------------------------------

TEST_F(ServicesTest, PlayTimeIsReportedInWholeSeconds) {
  const Ref<SDKHelper> helper = SDKHelper::Instance();
  SDKHelper::OnEngagementTime->Add(this, [this](int seconds) { Note(std::to_string(seconds)); });
  // The fraction is carried over: 12.7 s reports 12 and keeps 0.7, then 4.9 s makes 5.6, which
  // reports 5 and keeps 0.6. With 0.2 s more, the pause finds 0.8 s, less than a whole second, and
  // reports nothing.
  Engine::Step(12.7f);
  helper->TrackEngagementTime();
  Engine::Step(4.9f);
  helper->TrackEngagementTime();
  Engine::Step(0.2f);
  Engine::Pause();
  EXPECT_THAT(happened, ElementsAre("12", "5"));
  EXPECT_THAT(Noted(), testing::IsSupersetOf({"trackEngagement 12", "trackEngagement 5"}));
}

TEST_F(ServicesTest, SupportServiceIsAskedForRepliesEachMinute) {
  // One answer is used up per request, and there are exactly five. A sixth request that got
  // through would read from an empty list, so the address must be cleared before it is due.
  std::vector<WebAnswer> answers = {
      {.body = R"({"result": "ok", "response": {"success": "True", "hasnew": true, "content": "Hello"}})"},
      {.body = R"({"result": "ok", "response": {"success": true, "hasnew": false, "content": "old"}})"},
      {.body = R"({"result": "error", "response": {"success": true}})"},
      {.body = "<html>"},
      {.status = 500},
  };
  Web::AnswerWith([&](const WebCall& call) -> std::optional<WebAnswer> {
    // The time is rounded, so that small fractions from the frames don't show up in the expected
    // text.
    Note(NumberText(std::round(Clock::Time())) + " " + call.method + " " + call.address + " " + call.body);
    const WebAnswer answer = answers.front();
    answers.erase(answers.begin());
    return answer;
  });
  *SDKHelper::ServiceAddress = "https://support.example.com/replies";
  const auto tell = [this](bool success, bool hasNew, const std::string& content) {
    Note(std::string(success ? "yes " : "no ") + (hasNew ? "new " : "none ") + content);
  };
  SDKHelper::HelpEngagement("project", "other", "{}", tell);
  // `HelpEngagement` regularly asks the support service for replies. A new call replaces the previous one,
  // unless its last text is empty.
  SDKHelper::HelpEngagement("project", "player", "{}", tell);
  SDKHelper::HelpEngagement("project", "nobody", "", tell);
  // The requests are due at 64, 124, 184, 244 and 304 s, so these steps cover five of them.
  for (int i = 0; i < 305; ++i) Engine::Step(1);
  // Without a URL, the request fails.
  SDKHelper::ServiceAddress->clear();
  for (int i = 0; i < 60; ++i) Engine::Step(1);
  const std::string asked = " POST https://support.example.com/replies projectId=project&customerId=player";
  // The first answer shows that `success` may also be the text "True". The second has nothing new,
  // so its content "old" is withheld. An "error" result, a body that isn't JSON and status 500
  // each count as a failure. The last entry has no request before it, because the address was
  // empty.
  EXPECT_THAT(happened,
              ElementsAre("64" + asked, "yes new Hello", "124" + asked, "yes none ", "184" + asked,
                          "no none ", "244" + asked, "no none ", "304" + asked, "no none ", "no none "));
}

// --- Maps of data assets ---------------------------------------------------------------

class Prices : public BaseSerializableDictionary<std::string, int> {};

TEST(SerializableDictionaryTest, KeepsPairsAsTwoLists) {
  // The second "a" overwrites the first, so its value is 3. The key "c" has no value and is
  // dropped.
  Prices prices = ReadRecord<Prices>(Json::Parse(R"({"keys": ["a", "b", "a", "c"], "values": [1, 2, 3]})"));
  prices.OnAfterLoad();
  EXPECT_EQ(prices.Dictionary(), (Prices::Map{{"a", 3}, {"b", 2}}));
  prices.Add("d", 4);
  EXPECT_THROW(prices.Add("d", 5), DuplicateKeyError);
  // A pair is removed only if its value matches too. "d" holds 4, so it stays.
  EXPECT_FALSE(prices.Remove(std::pair<std::string, int>("d", 5)));
  prices.OnBeforeSave();
  EXPECT_EQ(WriteRecord(prices).Text(), R"({"keys":["a","b","d"],"values":[3,2,4]})");
  // One key for three pairs doesn't fit and changes nothing. Three keys replace the old ones by
  // position: a, b, d become x, y, z and keep the values 3, 2, 4.
  prices.SetKeys({"one"});
  prices.SetKeys({"x", "y", "z"});
  EXPECT_EQ(prices.Dictionary(), (Prices::Map{{"x", 3}, {"y", 2}, {"z", 4}}));

  // Both are live views of the dictionary, not copies. They were taken before "x" is removed and
  // still show the change.
  const auto names = prices.Keys();
  const auto numbers = prices.Values();
  prices.Remove("x");
  EXPECT_TRUE(std::ranges::equal(names, std::array<std::string, 2>{"y", "z"}));
  EXPECT_TRUE(std::ranges::equal(numbers, std::array{2, 4}));
  std::vector<std::pair<std::string, int>> copy(3);
  // Two pairs from index 2 would need four places, but there are three. From index 1 they fit
  // exactly.
  EXPECT_THROW(prices.CopyTo(copy, 2), RangeError);
  prices.CopyTo(copy, 1);
  EXPECT_EQ(copy.back(), (std::pair<std::string, int>("z", 4)));
}

}  // namespace tansy::Osprey

/*
 * Sends messages to a small message system through the simulated device and checks which message
 * is current, which ones wait and when each one ends. A sent action text is parsed into a message,
 * which becomes current or joins the waiting list, and the system tries to show the current one
 * until the screen is free. Events take another way: they go to handlers and never become the
 * current message. The fixture starts the timers and the message system, and tests that restart
 * the app must call Begin again before they go on.
 */
#include "sdk/foundation/SdkTest.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/activities/ActivitySystem.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "sdk/online/messages/InAppMessageEvent.h"
#include "sdk/online/messages/InAppMessageSystemBase.h"
#include "sdk/online/messages/InAppMessageText.h"

namespace tansy::Osprey::InAppMessage {
namespace {

using Type = InAppMessagePackType;

/// A message system that shows the next message whenever `isScreenFree` is true.
class Messages : public InAppMessageSystemBase<Messages> {
 public:
  // Ids in the order in which they were shown. A restart begins with an empty list, so later
  // checks see only what was shown since then.
  std::vector<std::string> shown;
  bool isScreenFree = true;
  std::vector<std::string> Waiting() const {
    std::vector<std::string> ids;
    for (const PackRef& pack : PackDataWaitList()) ids.push_back(pack->id);
    return ids;
  }
  // Puts the handler straight into the dictionary of the base class. The first handler of a type
  // creates its list.
  void Hear(const std::string& type, EventHandler handler) { EventDict[type].push_back(std::move(handler)); }

 protected:
  // Returning false tells the base class that nothing was shown, and it tries again later with the
  // same message. The current message is read without a null check, so this may only run while
  // there is one.
  bool TryShowPackUIAuto() override {
    if (isScreenFree) shown.push_back(CurrentPackData()->id);
    return isScreenFree;
  }
};

class InAppMessageTest : public SdkTest {
 protected:
  // These remote values exist before the systems start. The group is a JSON list inside a string,
  // hence the escaped quotes.
  InAppMessageTest() : SdkTest(R"({"real": "app://x?type=free&rewards=gems:7", "group_a": "[\"Egg\"]"})") {
    Begin();
  }
  void Begin() {
    Timer::TimerSystem::Instance()->InitSystem();
    Messages::Instance().InitSystem();
    Run(0.1f);
  }
  static Messages& System() { return Messages::Instance(); }
  // The short run gives the system time to handle the message before the test looks at the result.
  void Send(const std::string& id, const std::string& action) {
    device->Send("onInAppMessageDisplayed", Json(Json::Object{{"id", id}, {"action", action}}).Text());
    Run(0.05f);
  }
  // An empty text means that no message is current.
  static std::string Current() { return System().CurrentPackData() ? System().CurrentPackData()->id : ""; }
};

TEST_F(InAppMessageTest, ActionTextIsParsedIntoAMessage) {
  // Compares messages by their JSON text, without the four fields that the cases don't look at.
  const auto parse = [](const std::string& action) {
    InAppMessagePackData pack;
    pack.id = "m";
    ParseActionStr(pack, action,
                   [](const std::string& text, InAppMessagePackData& p) { p.ExtraParameter1 = text; });
    Json json = InAppMessagePackDataJsonConverter::WriteJson(pack);
    for (const char* name : {"version", "id", "actionStr", "discount"}) json.Remove(name);
    return json.Text();
  };
  // Some cases show less obvious rules: an absent lt gives a lifeTime of -1, but an empty one
  // leaves lifeTime out of the record. Rewards with an amount of 0 or without an amount are
  // dropped. Text that can't be parsed leaves a message of type 0. The order of the parameters
  // doesn't matter, and group_a:2 becomes two of the item drawn from that group.
  for (
      const auto& [action, expected] : std::initializer_list<std::pair<const char*, const char*>>{
          {"app://inappmessage?type=free&lt=3600&rewards=egg_a:1,gems:450&flag=free",
           R"({"packType":5,"lifeTime":3600,"rewards":"inappmessage,:egg_a,1,inappmessage;gems,450,inappmessage","flagType":"free"})"},
          {"a://x?type=gold&num=20&lt=", R"({"packType":2,"costNum":20})"},
          {"a://x?type=GEM&rewards=gems:0,coins", R"({"packType":0,"lifeTime":-1})"},
          {"a://x?type=ui&foo=bar", R"({"packType":6,"lifeTime":-1,"ExtraParameter1":"foo=bar"})"},
          {"a://cross_promotion?package=p1&lt=60", R"({"packType":8,"lifeTime":-1,"CR_PackageID":"p1"})"},
          {"a://x?rewards=group_a:2&type=ad",
           R"({"packType":4,"lifeTime":-1,"rewards":"inappmessage,:Egg,2,inappmessage"})"},
          {"?a://x?type=free", R"({"packType":0,"lifeTime":-1})"},
          {"", R"({"packType":0,"lifeTime":-1})"}})
    EXPECT_EQ(parse(action), expected) << action;
}

TEST_F(InAppMessageTest, OneMessageIsShownWhileTheNewestFiveWait) {
  Send("first", "a://x?type=free&lt=60");
  Run(1);
  // The second "first" is already current and the second "3" already waits, so neither is added.
  // That leaves six new ids for five places, and the oldest, "1", is dropped.
  for (const char* id : {"1", "2", "3", "first", "3", "4", "5", "6"}) Send(id, "a://x?type=free");
  Send("none", "a://x?type=wrong");
  // Unlike a missing title, a title that is null makes the message invalid, so "none" must not
  // appear in the waiting list.
  device->Send("onInAppMessageDisplayed", R"({"id": "none", "title": null, "action": "a://x?type=free"})");
  Run(0.05f);
  EXPECT_EQ(System().shown, std::vector<std::string>{"first"});
  EXPECT_EQ(System().Waiting(), (std::vector<std::string>{"2", "3", "4", "5", "6"}));
  System().SetPackShow("first");
  Restart();
  Begin();
  EXPECT_EQ(Current(), "first") << "The message must stay until its minute is over.";
  Run(62);
  EXPECT_EQ(Current(), "2");
  EXPECT_EQ(System().shown, std::vector<std::string>{"2"});
  // Collecting a message that isn't current changes nothing, so the next line still ends "2" and
  // not "3".
  System().SetPackCollect("other", 0, true);
  System().SetPackCollect("2", 0, true);
  EXPECT_EQ(Current(), "3");
  System().SetPackShow("3");
  EXPECT_EQ(Current(), "4") << "A message without a duration must end when it was shown.";
  Send("2", "a://x?type=free");
  EXPECT_EQ(System().Waiting(), (std::vector<std::string>{"5", "6", "2"}))
      << "A message that is sent again after it has ended must be offered again.";
}

TEST_F(InAppMessageTest, ResettingAFastClockBlocksNoMessage) {
  Send("offer", "a://x?type=gems&num=5&lt=60");
  Run(1);
  System().SetPackShow("offer");
  // The message was shown by a clock that was 30 days ahead. If its end were taken as it stands,
  // it would now lie 30 days and a minute in the future and hold back the gift.
  Restart(TimeSpan::FromDays(-30).TotalSeconds());
  Begin();
  Send("gift", "a://x?type=free");
  Run(1);
  EXPECT_EQ(Current(), "gift");
}

TEST_F(InAppMessageTest, MessageWaitsUntilTheScreenIsFree) {
  System().isScreenFree = false;
  // The action only names a remote value. The real action comes from "real" in the constructor,
  // which is why the reward is 7 gems.
  Send("m", "a://x?type=remote_config&config_key=real");
  Run(2);
  EXPECT_TRUE(System().shown.empty());
  System().isScreenFree = true;
  Run(3);
  EXPECT_EQ(System().shown, std::vector<std::string>{"m"});
  EXPECT_EQ(System().CurrentPackData()->RewardsContainer.Rewards().at(0).Num, 7);
}

TEST_F(InAppMessageTest, RewardIsDrawnAsSoonAsItsGroupCanBeRead) {
  System().isScreenFree = false;
  // The value group_b doesn't exist yet, so the reward can't be drawn when the message arrives.
  // The busy screen keeps the message current without showing it.
  Send("m", "a://x?type=free&rewards=group_b:2");
  Run(1);
  device->SetRemoteValue("group_b", R"(["Egg"])");
  Run(0.1f);
  EXPECT_EQ(System().CurrentPackData()->RewardsContainer.Rewards().at(0).Name, "Egg");
}

TEST_F(InAppMessageTest, PromotionThatCantBeginBlocksNoOtherMessage) {
  ActivitySystem::Instance().InitSystemAsync(ActivitySystemConfig(), nullptr, nullptr);
  // Without a configuration key, the promotion activity can't begin. Its message is sent first, so
  // it would block the gift if it stayed current.
  ActivitySystem::Instance().ConfigKey_ByType.Set(ActivityType::CrossPromotion, {});
  Activity_CrossPromotion::Instance().InitActivity("");
  Send("promotion", "a://crosspromotion?package=p1");
  Send("gift", "a://x?type=free");
  Run(3);
  EXPECT_EQ(System().shown, std::vector<std::string>{"gift"});
}

TEST_F(InAppMessageTest, EventReachesAllHandlersEvenIfOneFails) {
  System().Hear("rain", [this](const auto& values) { Note("late " + values.At("much")); });
  // The handler that was added first must still run although this one throws.
  System().Hear("rain", [](const auto&) { throw UsageError("wet"); });
  ExpectError("The event rain failed: wet");
  Send("e", "a://event?type=rain&much=3");
  EXPECT_EQ(happened, std::vector<std::string>{"late 3"});
  EXPECT_EQ(Current(), "");
}

TEST_F(InAppMessageTest, EventIsKeptUntilAHandlerIsAdded) {
  InAppMessage2::InAppMessageEvent& events = InAppMessage2::InAppMessageEvent::Instance();
  const auto send = [this](const char* action) {
    device->Send("onInAppMessageEvent", Json(Json::Object{{"action", action}}).Text());
    Run(0.1f);
  };
  send("a://x?type=rain&much=3");
  // Only the first waiting event of a type is kept, so the value 4 never reaches the handler. The
  // event after it has no type and is dropped as well.
  send("a://x?type=rain&much=4");
  send("a://x");
  events.AddHandler("rain", [this](const auto& values) { Note(values.At("much")); });
  ExpectError("The action of a message failed");
  // The action names "much" twice. The handler gets the first value, 5.
  send("a://x?much=5&type=rain&much=6");
  EXPECT_EQ(happened, (std::vector<std::string>{"3", "5"}));
}

}  // namespace
}  // namespace tansy::Osprey::InAppMessage

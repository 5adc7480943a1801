/*
 * Checks four basic parts of the SDK: saved values, the event bus, promises and reward texts. Most
 * event and promise tests write what their callbacks hear into `happened` and compare the whole
 * list at the end, which proves the order as well as the absence of calls. Errors that a test
 * provokes on purpose are announced with `ExpectError` before the call that logs them. The reward
 * tests compare texts after reading and writing them back.
 */
#include <gmock/gmock.h>

#include "engine/core/Clock.h"
#include "engine/files/Prefs.h"
#include "sdk/foundation/SdkTest.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/Promise.h"
#include "sdk/foundation/core/RewardPack.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy::Osprey {

using testing::ElementsAre;

class CoreTest : public SdkTest {};

// --- Saved values ------------------------------------------------------------------

using SaveData::SaveUtils;

TEST_F(CoreTest, SavedValuesAreReadWithTheCallersDefault) {
  // Reading with a default doesn't store it, so the key is still missing afterwards.
  EXPECT_EQ(SaveUtils::GetInt("level", 3), 3);
  EXPECT_FALSE(SaveUtils::HasKey("level"));
  SaveUtils::SetFloat("volume", 2.5f);
  EXPECT_EQ(SaveUtils::GetString("volume"), "2.5");
  SaveUtils::SetString("word", "loud");
  // The default is for missing keys only. "loud" exists but isn't a number, so the result is 0 and
  // not 4.
  EXPECT_EQ(SaveUtils::GetFloat("word", 4), 0);
  EXPECT_EQ(SaveUtils::GetFloat("none", 4), 4);
  // This value needs 64 bits, so it would be damaged if it passed through a 32-bit integer on its
  // way to the store and back.
  SaveUtils::SetLong("ticks", 638'771'331'060'000'000);
  SaveUtils::SetBool("seen", true);
  Prefs::SetInt("language", 1);
  SaveUtils::DeleteKey("word");
  EXPECT_FALSE(SaveUtils::HasKey("word"));
  Restart();
  EXPECT_EQ(SaveUtils::GetLong("ticks"), 638'771'331'060'000'000);
  EXPECT_TRUE(SaveUtils::GetBool("seen"));
  // Clears the values of `SaveUtils` but must leave the preferences, which are a separate store.
  SaveUtils::DeleteAll();
  EXPECT_FALSE(SaveUtils::HasKey("ticks"));
  EXPECT_TRUE(Prefs::Has("language"));
}

TEST_F(CoreTest, OldPreferencesMoveToTheStoreOnRequest) {
  // "two" gets 2; "one" and "both" get 1.
  for (const char* key : {"one", "two", "both"}) Prefs::SetInt(key, key[0] == 't' ? 2 : 1);
  Prefs::SetText("long", "many");
  Prefs::SetFloat("real", 0.5f);
  SaveUtils::SetBool("both", false);
  EXPECT_FALSE(SaveUtils::HasKey("one"));
  // With the flag, `HasKey` also looks into the old preferences but moves nothing: the plain
  // `GetBool` that follows still finds no value. Only reading with the flag moves the value and
  // deletes the old one.
  EXPECT_TRUE(SaveUtils::HasKey("one", true));
  EXPECT_FALSE(SaveUtils::GetBool("one"));
  EXPECT_TRUE(SaveUtils::GetBool("one", false, true));
  EXPECT_TRUE(SaveUtils::HasKey("one") && !Prefs::Has("one"));
  // The old value 2 doesn't count as true. The default, true, isn't used either, because a value
  // exists. In the same way "many" reads as 0 and not as 5.
  EXPECT_FALSE(SaveUtils::GetBool("two", true, true));
  EXPECT_EQ(SaveUtils::GetLong("long", 5, true), 0);
  EXPECT_EQ(SaveUtils::GetFloat("real", 0, true), 0.5f);
  EXPECT_FALSE(SaveUtils::GetBool("both", true, true));
  EXPECT_TRUE(Prefs::Has("both")) << "The old value must stay, because the store has a value of its own.";
}

// --- Events ------------------------------------------------------------------------

using Bus = EventManager::EventManager;

// `heard` must be set before the first event arrives, since the handlers use it without a check.
// The methods differ in their parameters so that tests can match or miss the types of a raise.
struct Listener : Component {
  std::vector<std::string>* heard = nullptr;
  void OnText(const std::string& text) { heard->push_back("text " + text); }
  void OnNumber(int number) { heard->push_back("number " + std::to_string(number)); }
  void OnThree(int, const std::string& text, bool) { heard->push_back("three " + text); }
  void OnBare() { heard->push_back("bare"); }
  void Fail() { throw UsageError("no"); }
};

TEST_F(CoreTest, EventReachesOnlyHandlersOfItsTypes) {
  const Ref<Listener> listener = Scene::Create("listener")->Add<Listener>();
  listener->heard = &happened;
  Bus::RegisterEvent("word", &*listener, &Listener::OnText);
  // Registering the same handler twice has no further effect: each text below is heard once.
  Bus::RegisterEvent("word", &*listener, &Listener::OnText);
  Bus::ExecuteEvent("word", "literal");
  Bus::ExecuteEvent("word", std::string("string"));
  // Neither a raise without arguments nor one with a number fits `OnText`. Both pass it by without
  // an exception.
  Bus::ExecuteEvent("word");
  Bus::ExecuteEvent("word", 1);
  Bus::RegisterEvent("count", &*listener, &Listener::OnNumber);
  Bus::ExecuteEvent("count", 5);
  // Types must match exactly: an `int64_t` isn't converted for a handler that takes `int`.
  Bus::ExecuteEvent("count", int64_t{5});
  Bus::ExecuteEvent("nobody", 5);
  Bus::RegisterEvent("three", &*listener, &Listener::OnThree);
  Bus::ExecuteEvent("three", 1, "x", true);
  Bus::UnregisterEvent("three", &*listener, &Listener::OnThree);
  Bus::ExecuteEvent("three", 1, "x", true);
  // The first handler fixes the types of an event. As long as `OnText` is registered, a handler of
  // a number is refused; once it is removed, the same registration succeeds below.
  EXPECT_THROW(Bus::RegisterEvent("word", &*listener, &Listener::OnNumber), ArgumentError);
  Bus::UnregisterEvent("word", &*listener, &Listener::OnText);
  // `OnNumber` was refused above, so this removes a handler that isn't registered, which must do
  // no harm.
  Bus::UnregisterEvent("word", &*listener, &Listener::OnNumber);
  Bus::RegisterEvent("word", &*listener, &Listener::OnNumber);
  Bus::ExecuteEvent("word", 1);
  EXPECT_THAT(happened, ElementsAre("text literal", "text string", "number 5", "three x", "number 1"));
}

TEST_F(CoreTest, RaiseWithTheWrongTypesWarnsOnce) {
  const Ref<Listener> listener = Scene::Create("listener")->Add<Listener>();
  listener->heard = &happened;
  Bus::RegisterEvent("word", &*listener, &Listener::OnText);
  // Three equal raises give a single warning. An event without handlers gives none.
  for (int i = 0; i < 3; ++i) Bus::ExecuteEvent("word", 5, "x");
  Bus::ExecuteEvent("nobody", 5);
  EXPECT_THAT(log, ElementsAre("[EventManager.ExecuteEvent] word was raised with (int, std::string), but its "
                               "handlers take (std::string): none of them hears it."));

  // Once the only handler of an event is gone, a new handler can take arguments of other types.
  listener->Object().DestroyNow();
  // Destroying the object also removed its handler, so no types are left to conflict with and no
  // second warning is logged.
  Bus::ExecuteEvent("word", true);
  EXPECT_EQ(log.size(), 1u);
  const Ref<Listener> next = Scene::Create("next")->Add<Listener>();
  next->heard = &happened;
  Bus::RegisterEvent("word", &*next, &Listener::OnNumber);
  Bus::ExecuteEvent("word", 5);
  EXPECT_THAT(happened, ElementsAre("number 5"));
}

TEST_F(CoreTest, RaiseCallsItsOriginalHandlersUntilOneFails) {
  const Ref<Listener> listener = Scene::Create("listener")->Add<Listener>();
  listener->heard = &happened;
  // A raise works on the handlers it began with. This one removes `OnBare` and adds `Fail` during
  // the first raise, yet "bare" is still heard and `Fail` isn't called until the next raise.
  Bus::RegisterEvent("turn", Bus::Handler<>(this, [this, listener] {
                       Note("first");
                       Bus::UnregisterEvent("turn", &*listener, &Listener::OnBare);
                       Bus::RegisterEvent("turn", &*listener, &Listener::Fail);
                     }));
  Bus::RegisterEvent("turn", &*listener, &Listener::OnBare);
  Bus::ExecuteEvent("turn");
  Note("-");
  // `OnBare` now stands behind `Fail`. The exception ends the second raise there, so "first" is
  // heard but "bare" isn't.
  Bus::RegisterEvent("turn", &*listener, &Listener::OnBare);
  ExpectError("[EventManager.ExecuteEvent] turn: no");
  Bus::ExecuteEvent("turn");
  EXPECT_THAT(happened, ElementsAre("first", "bare", "-", "first"));
}

// --- Promises ----------------------------------------------------------------------

TEST_F(CoreTest, PromiseIsSettledOnlyOnce) {
  Promises::Promise<int> kept, broken;
  const auto done = [this](int value) { Note(std::to_string(value)); };
  const auto failed = [this](const Error& error) { Note(error.Message()); };
  ExpectError("a bad listener");
  // The exception of this listener is logged and must not keep the later ones from being called.
  kept.Then([](int) { throw UsageError("a bad listener"); });
  // The inner `Then` is added while the promise is already resolved, so it is called too, before
  // the second "5" that comes from the `Then` further down.
  kept.Then(done, failed).Then([&](int) { kept.Then([this](int) { Note("inner"); }); });
  kept.Resolve(5);
  // A settled promise ignores further calls of `Resolve` and `Reject`. Listeners added later still
  // get the first outcome.
  kept.Resolve(6);
  kept.Reject(Error("late"));
  kept.Then(done, failed);
  broken.Then(done, failed);
  broken.Reject(Error("why"));
  broken.Resolve(7);
  broken.Then(done, failed);
  EXPECT_THAT(happened, ElementsAre("5", "inner", "5", "why", "why"));
  // A rejected promise has no value of its own and returns the default of its type.
  EXPECT_EQ(broken.Result(), 0);
  EXPECT_EQ(broken.State(), Promises::Statuses::Rejected);
}

// --- Rewards -----------------------------------------------------------------------

using RewardPacks::RewardPack;
using RewardPacks::RewardPackContainer;

TEST_F(CoreTest, RewardTextsAreReadAndWrittenBack) {
  // The parts are name, number, source and target; further parts are dropped. An empty source is
  // written out if a target follows, so that the target keeps its place. Without a name or a
  // number above zero the whole pack becomes the empty one, ",0".
  const struct {
    const char *text, *written;
  } packs[] = {{"gem,10", "gem,10"},
               {"gem,10,mail", "gem,10,mail"},
               {"gem,10,,player", "gem,10,,player"},
               {"gem,10,a,b,c", "gem,10,a,b"},
               {"gem", ",0"},
               {"gem,0", ",0"},
               {"gem,-3", ",0"},
               {"gem,x", ",0"},
               {",10", ",0"},
               {"", ",0"}};
  for (const auto& [text, written] : packs) EXPECT_EQ(RewardPack::ToReward(text).ToString(), written) << text;
  // Source and target stand before the colon and fill the gaps of the packs behind it, but a
  // pack's own source stays. Empty and unreadable packs are skipped. If no pack is left or there
  // is a second colon, the whole container is empty, including its source and target.
  const struct {
    const char *text, *written;
  } containers[] = {{"mail,player:gem,10;;coin,5", "mail,player:gem,10,mail,player;coin,5,mail,player"},
                    {"mail:gem,10,own", "mail,:gem,10,own"},
                    {":gem,10;bad", ",:gem,10"},
                    {"mail,player:", ",:"},
                    {"a:b:c", ",:"},
                    {"", ",:"}};
  for (const auto& [text, written] : containers)
    EXPECT_EQ(RewardPackContainer::ToContainer(text).ToString(), written) << text;

  // `ToString` separates names and numbers by characters such as "," and ":". If a name contains such a
  // character, it is replaced by "-".
  RewardPackContainer answer("mail:42", "a;b");
  answer.AddReward({"gem,blue", 10, "gift:1,2"});
  // Unreplaced, "gem,blue,10" would be read as the name "gem" with the number "blue", and the pack
  // would be lost.
  const RewardPackContainer readBack = RewardPackContainer::ToContainer(answer.ToString());
  ASSERT_EQ(readBack.Count(), 1);
  EXPECT_EQ(readBack.ToString(), "mail-42,a-b:gem-blue,10,gift-1-2,a-b");

  RewardPack gift("gem", 1, "shop");
  gift.SetTarget("guest");
  EXPECT_EQ(gift.ToString(), "gem,1,shop,guest");
  gift.SetSource("");
  EXPECT_EQ(gift.ToString(), "gem,1,,guest");

  RewardPackContainer later;
  later.AddReward({"gem", 1});
  later.AddReward({"coin", 2, "own"});
  // Fills only what is still empty in packs added earlier: the coins keep "own" as their source
  // but get the target.
  later.SetSourceAndTarget("mail", "player");
  EXPECT_EQ(later.ToString(), "mail,player:gem,1,mail,player;coin,2,own,player");
}

struct Mail {
  RewardPackContainer rewards;
  MEMBERS(Mail, rewards)
};

TEST_F(CoreTest, RecordsStoreRewardsAsAList) {
  // A missing number counts as 1 and a number may be text. The entry without a name and the one
  // with 0 are left out, and empty sources and targets aren't written.
  const Mail mail = ReadRecord<Mail>(Json::Parse(
      R"({"rewards": [{"name": "gem"}, {"num": 4}, {"name": "coin", "num": "5", "source": "mail"}, {"name": "off", "num": 0}]})"));
  EXPECT_EQ(WriteRecord(mail).Text(),
            R"({"rewards":[{"name":"gem","num":1},{"name":"coin","num":5,"source":"mail"}]})");
  EXPECT_EQ(ReadRecord<Mail>(Json::Parse(R"({"rewards": null})")).rewards.Count(), 0);
  // A null pointer gives no container at all, while a null in a record gives an empty one. Wrong
  // types inside a list throw, unlike the text form, in which "gem,x" merely becomes an empty
  // pack.
  EXPECT_FALSE(RewardPackContainer::JArrayToContainer(nullptr));
  EXPECT_THROW(RewardPackContainer::JArrayToContainer(Json::Parse("[5]")), JsonError);
  EXPECT_THROW(RewardPackContainer::JArrayToContainer(Json::Parse(R"([{"name": "gem", "num": "x"}])")),
               JsonError);
}

}  // namespace tansy::Osprey

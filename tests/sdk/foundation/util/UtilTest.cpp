/*
 * Checks the small shared helpers of the SDK: singletons, frame and pause listeners, tolerant
 * access to data and objects, promotion links, screenshots, and values that are stored as texts in
 * JSON. Tests that need a running engine or the simulated phone use the fixture and record what
 * happened with Note, in order. The others call the helpers directly. Much of the checking
 * concerns missing or malformed input, which mostly has to end in a default value and not in an
 * exception.
 */
#include <gmock/gmock.h>
#include <set>

#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/graphics/Texture.h"
#include "sdk/foundation/SdkTest.h"
#include "sdk/foundation/util/BillingData.h"
#include "sdk/foundation/util/DataExtensions.h"
#include "sdk/foundation/util/JsonConverters.h"
#include "sdk/foundation/util/SdkUtils.h"

namespace tansy::Osprey {

using testing::ElementsAre;
using testing::IsEmpty;

class UtilTest : public SdkTest {};

// --- Singletons --------------------------------------------------------------------

struct Keeper : Singleton<Keeper> {};

TEST_F(UtilTest, GetInstanceFindsOrMakesTheSingleton) {
  EXPECT_FALSE(Keeper::Exists());
  const Ref<Keeper> made = Keeper::GetInstance();
  // A singleton that GetInstance has to make gets its own persistent object, named after the type
  // without the outer namespace.
  EXPECT_EQ(made->Name(), "(singleton) Osprey::Keeper");
  EXPECT_TRUE(made->Object().IsPersistent());
  EXPECT_EQ(Keeper::Instance(), made);
  made->Dispose();
  EXPECT_FALSE(Keeper::Exists());

  const Ref<Keeper> first = Scene::Create("first")->Add<Keeper>();
  Scene::Create("second")->Add<Keeper>();
  // With two instances in the scene, GetInstance reports an error but still returns the first one,
  // also when it is called again.
  ExpectError("there should never be more than 1 singleton");
  EXPECT_EQ(Keeper::GetInstance(), first);
  EXPECT_EQ(Keeper::GetInstance(), first);
  // If the instance is destroyed without `Dispose`, the singleton assumes that the game is ending, and
  // creates no new instance.
  first->Object().DestroyNow();
  // The second Keeper is still in the scene, but it doesn't take the place of the destroyed one.
  EXPECT_FALSE(Keeper::GetInstance());
}

TEST_F(UtilTest, ListenersHearOfFramesAndPausesUntilRemoved) {
  // If a listener throws an error, the other listeners are still called.
  const Delegate<> broken([] { throw UsageError("broken"); });
  SceneAttachment::AddUpdateListener(broken);
  Delegate<> once;
  // The delegate is declared first and assigned afterwards, because its function needs the
  // delegate itself to remove it. Removing a listener during its own call has to work.
  once = Delegate<>(this, [&] {
    Note("frame");
    SceneAttachment::RemoveUpdateListener(once);
  });
  SceneAttachment::AddUpdateListener(once);
  SceneAttachment::AddUpdateListener(once);
  ExpectError("A frame listener");
  Frame();
  // The broken listener has to go before the next frame, or it would throw again. The second frame
  // then shows that the other listener removed itself, since "frame" is noted only once.
  SceneAttachment::RemoveUpdateListener(broken);
  Frame();
  const Delegate<bool> pause(this, [this](bool paused) { Note(paused ? "pause" : "resume"); });
  SceneAttachment::AddPauseListener(pause);
  // Adding the same delegate twice must not double the calls: one pause and one resume are noted.
  // The last pause comes after the removal and is not noted.
  SceneAttachment::AddPauseListener(pause);
  Engine::Pause();
  Engine::Resume();
  SceneAttachment::RemovePauseListener(pause);
  Engine::Pause();
  EXPECT_THAT(happened, ElementsAre("frame", "pause", "resume"));
}

// --- Short helpers -------------------------------------------------------------------

TEST(DataExtensionsTest, HelpersReturnDefaultsForMissingOrBrokenData) {
  const Json dict = Json::Parse(R"({"number": "12", "word": "x", "none": null})");
  EXPECT_EQ(DataExtensions::GetInt(dict, "number", 5), 12);
  // A value that is present but isn't a number gives 0. The default is only for a missing key.
  EXPECT_EQ(DataExtensions::GetInt(dict, "word", 5), 0);
  EXPECT_EQ(DataExtensions::GetInt(dict, "absent", 5), 5);
  EXPECT_EQ(DataExtensions::GetString(dict, "none", "d"), "d");
  EXPECT_EQ(DataExtensions::GetString(dict, "word", "d"), "x");
  EXPECT_EQ(DataExtensions::ToSafeDeserializeJson<std::vector<int>>("[1, 2]"), (std::vector{1, 2}));
  // A text that is cut off and an object in place of the array both count as broken, and neither
  // may throw.
  for (const char* broken : {"", "[1,", "{\"a\": 1}"})
    EXPECT_TRUE(
        DataExtensions::IsNullOrEmpty(DataExtensions::ToSafeDeserializeJson<std::vector<int>>(broken)));

  std::vector<std::shared_ptr<int>> queue;
  EXPECT_THROW(DataExtensions::Dequeue(queue), UsageError);
  DataExtensions::Enqueue(queue, std::make_shared<int>(1));
  // A null pointer is stored like a value, so the queue now holds two elements.
  DataExtensions::Push(queue, std::shared_ptr<int>());
  EXPECT_EQ(*DataExtensions::Dequeue(queue), 1);
  // Dequeue also throws if the next element is null, and it leaves that element in the queue, so
  // the size is still 1. Pop removes it and returns null, and it returns null for the empty queue
  // as well.
  EXPECT_THROW(DataExtensions::Dequeue(queue), UsageError);
  EXPECT_EQ(queue.size(), 1u);
  EXPECT_EQ(DataExtensions::Pop(queue), nullptr);
  EXPECT_EQ(DataExtensions::Pop(queue), nullptr);
}

TEST_F(UtilTest, HelpersAcceptMissingObjects) {
  const Ref<SceneObject> object = Scene::Create("object");
  // The new object has no such component, so the first call adds one. The second call finds it and
  // must not add another.
  const Ref<LowMemoryRelease> component = FenwickExtenstions::SafeGetComponent<LowMemoryRelease>(object);
  EXPECT_EQ(FenwickExtenstions::SafeGetComponent<LowMemoryRelease>(object), component);
  // The return values tell whether there was something to change: true here, false for the null
  // pointers below. SetActive takes a component but switches its whole object.
  EXPECT_TRUE(FenwickExtenstions::SetEnable(component, false) &&
              FenwickExtenstions::SetActive(component, false));
  EXPECT_FALSE(component->Enabled() || object->ActiveSelf());
  EXPECT_FALSE(FenwickExtenstions::SafeGetComponent<LowMemoryRelease>(nullptr));
  EXPECT_FALSE(FenwickExtenstions::SetEnable(nullptr, true) || FenwickExtenstions::SetActive(nullptr, true));
  const std::function<void(int, const std::string&)> handler = [this](int number, const std::string& word) {
    Note(std::to_string(number) + word);
  };
  FenwickExtenstions::Dispatch(handler, 3, "bees");
  // Calling an empty std::function directly would throw std::bad_function_call, so Dispatch has to
  // check for it.
  FenwickExtenstions::Dispatch(std::function<void(int)>(), 3);
  EXPECT_THAT(happened, ElementsAre("3bees"));
}

TEST(SdkUtilsTest, RandomIntIsUniformAndDaysAreComparedInUtc) {
  std::map<int, int> drawn;
  // Both limits can be drawn, which makes five numbers and about 5000 / 5 = 1000 draws of each.
  // The standard deviation is about 28, so a tolerance of 150 practically never fails by chance.
  for (int i = 0; i < 5000; ++i) ++drawn[RandomUtil::RandomInt(-2, 2)];
  EXPECT_EQ(drawn.size(), 5u);
  for (const auto& [number, times] : drawn) EXPECT_NEAR(times, 1000, 150) << number;
  EXPECT_EQ(IntVector2(2, -1).ToString(), "[2,-1]");
  // The hash is (17 * 31 + x) * 31 + y. For (2, -1), that is 17 * 961 + 2 * 31 - 1 = 16398.
  EXPECT_EQ(IntVector2(2, -1).GetHashCode(), 16337 + 62 - 1);
  DateTime late, early;
  // In UTC, 23:30 at -02:00 is 01:30 on March 6. That is the day of the other time, although the
  // written dates differ.
  DateTime::TryParse("2024-03-05T23:30:00-02:00", ZoneIfNone::Utc, late);
  DateTime::TryParse("2024-03-06T00:30:00Z", ZoneIfNone::Utc, early);
  EXPECT_TRUE(DateTimeOffsetExtensions::IsDateToday(late, early));
  EXPECT_FALSE(DateTimeOffsetExtensions::IsDateToday(late, early.AddDays(-1)));
}

// The address is everything after the first bar, so it may contain further bars. Its scheme
// decides whether it is opened: https in upper or lower case and market pass, while file, tel and
// a plain path do not.
TEST_F(UtilTest, PromoteMessagesOpenOnlyWebAndStorePages) {
  for (const char* message : {"promote|https://example.com/a|b", "promote|market://details?id=a", "promote|",
                              "promote", "promote|HTTPS://example.com/c", "other|https://example.com",
                              "promote|file:///etc/passwd", "promote|/etc/passwd", "promote|tel:112"})
    device->Send("onGameMessage", message);
  Run(0.1f);
  EXPECT_THAT(Noted(), ElementsAre("openUrl https://example.com/a|b", "openUrl market://details?id=a",
                                   "openUrl HTTPS://example.com/c"));
  EXPECT_THAT(log, IsEmpty()) << "The simulated phone must accept these URLs, too.";
}

TEST_F(UtilTest, ScreenshotIsSavedOnlyInItsFolder) {
  const auto note = [this](const std::string& path) { Note(path.substr(Folders::Persistent().size())); };
  // The width of 30.9 is cut to 30 pixels, not rounded to 31, as the size of the decoded picture
  // shows below.
  ScreenShotUtil::CaptureCamera(Camera::Interface(), {10, 20, 30.9f, 40}, note, "board");
  ScreenShotUtil::CaptureCamera(Camera::Interface(), {0, 0, 5, 5}, note, "");
  // A name that leads out of the folder is not used. The picture goes to the same temporary file
  // as the one without a name.
  ScreenShotUtil::CaptureCamera(Camera::Interface(), {0, 0, 5, 5}, note, "../../outside");
  EXPECT_THAT(happened, ElementsAre("/ScreenShot/board.png", "/ScreenShot/tempScreenShot.png",
                                    "/ScreenShot/tempScreenShot.png"));
  const std::shared_ptr<Texture> picture =
      Texture::Decode(tansy::Files::Read(Folders::Persistent() + "/ScreenShot/board.png").value_or(""));
  ASSERT_TRUE(picture);
  EXPECT_EQ(picture->Width(), 30);
  EXPECT_EQ(picture->Height(), 40);
}

// --- Values kept as texts --------------------------------------------------------------

struct Texts {
  // The smallest date stands for "no date" and is written as an empty text. The initial values are
  // also what remains when a text is missing or can't be read.
  DateTime date = DateTime::Min;
  DateTime moment = DateTime::Min;
  float real = 0;
  int64_t whole = 0;
  IntVector2 pair;
  // Each converter works on its own member. A text that can't be read resets only that member and
  // doesn't stop the reading of the others.
  MEMBERS(Texts, (date, Using<Common::JsonConverter::DateTimeOffsetString2JsonConverter>),
          (moment, Using<Common::JsonConverter::DateTimeOffsetStringJsonConverter>),
          (real, Using<Common::JsonConverter::FloatStringJsonConverter>),
          (whole, Using<Common::JsonConverter::LongStringJsonConverter>),
          (pair, Using<Common::JsonConverter::Vector2IntStringJsonConverter>))
};

TEST(JsonConvertersTest, ValuesAreWrittenAsTextsAndReadBack) {
  const std::string full =
      R"~({"date":"3/7/2024 4:05:09 PM +08:00","moment":"1741536306000","real":"1.5","whole":"42","pair":"(3,-4)"})~";
  const std::string empty = R"~({"date":"","moment":"","real":"0","whole":"0","pair":""})~";
  const std::pair<std::string, std::string> cases[] = {
      {full, full},
      {empty, empty},
      {R"~({"date":"never","moment":"soon","real":"x","whole":"1.5","pair":"(1)"})~", empty},
      {R"~({"date":null,"moment":null,"real":"","whole":"","pair":"(1,2,3)"})~", empty},
      {R"~({"pair":"{\"x\": 3, \"y\": -4}"})~",
       R"~({"date":"","moment":"","real":"0","whole":"0","pair":"(3,-4)"})~"},
      {R"~({"pair":"{\"x\": 3"})~", empty},
      {R"~({"date":"1/1/99999","moment":"99999999999999999"})~", empty},
      {R"~({"moment":"-99999999999999999"})~", empty},
  };
  // Every text is read and written again, so the expected text shows both directions. A pair may
  // also be given as an object with x and y, but is always written as "(3,-4)". A fraction is no
  // whole number: "1.5" becomes 0, not 1. Moments are milliseconds since 1970, and those outside
  // the range of dates become empty.
  for (const auto& [text, expected] : cases)
    EXPECT_EQ(WriteRecord(ReadRecord<Texts>(Json::Parse(text))).Text(), expected) << text;
  // Zero is a real moment, the start of 1970, and must not be confused with a missing one.
  EXPECT_EQ(ReadRecord<Texts>(Json::Parse(R"~({"moment":"0"})~")).moment, DateTime(1970, 1, 1));
}

TEST(BillingDataTest, BillingDataNeedsAKey) {
  using Purchase::BillingDataBase;
  const BillingDataBase row("pack", 7, 1.99f, BillingDataBase::BillingRewardGiveType::ConsumeGive, {});
  EXPECT_TRUE(row.IsValid());
  EXPECT_EQ(row.PayID(), 7);
  // A key that consists only of spaces counts as missing.
  EXPECT_FALSE(BillingDataBase("  ", 7, 1.99f, {}, {}).IsValid());
  EXPECT_EQ((Purchase::BillingPriceInfo{7, "Pack", "Much", "$1.99", 1.99f}.PayIdText()), "7");
}

}  // namespace tansy::Osprey

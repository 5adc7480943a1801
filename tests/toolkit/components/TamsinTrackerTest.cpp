#include <gmock/gmock.h>

#include "engine/core/Clock.h"
#include "engine/files/Files.h"
#include "support/EngineTest.h"
#include "toolkit/components/NativeUtil.h"
#include "toolkit/components/TamsinTracker.h"
#include "toolkit/crypto/Crypter.h"
#include "toolkit/crypto/ZellSecurity.h"
#include "toolkit/utils/FileUtil.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;
using ::testing::SizeIs;

class TamsinTrackerTest : public EngineTest {
 protected:
  static Ref<TamsinTracker> Add() { return Scene::Create("Tracker")->Add<TamsinTracker>(); }
  std::vector<std::string> Saved() const {
    std::vector<std::string> names;
    for (const TrackItem& item :
         FileUtil::SafeBinartFormatterReadList<TrackItem>(PersistentFolder() + "/iitit.bin"))
      names.push_back(item.action);
    return names;
  }
  Ref<TamsinTracker> tracker = Add();
};

TEST_F(TamsinTrackerTest, SameEventIsTrackedOncePerSecond) {
  EXPECT_EQ(TamsinTracker::Instance(), tracker);
  tracker->Track("tap", 3, {"a", std::nullopt});
  tracker->Track("tap", 3, {"a", ""});
  tracker->Track("tap", 4, {"a", ""});
  EXPECT_THAT(tracker->Queue(), SizeIs(2));
  Engine::Step(1);
  tracker->Track("tap", 3, {"a", ""});
  EXPECT_THAT(tracker->Queue(), SizeIs(3));
  tracker->isOn = false;
  tracker->Track("other", 3);
  EXPECT_THAT(tracker->Queue(), SizeIs(3));
}

TEST_F(TamsinTrackerTest, PersistentEventsAreSavedAtIntervalsAndOnPause) {
  tracker->Track("first", 1);
  tracker->Track("passing", 1, false, {});
  EXPECT_THAT(Saved(), IsEmpty());
  Frame();
  EXPECT_THAT(Saved(), ElementsAre("first"));
  tracker->Track("second", 1);
  Run(9);
  EXPECT_THAT(Saved(), ElementsAre("first"));
  Run(2);
  EXPECT_THAT(Saved(), ElementsAre("first", "second"));
  tracker->Track("third", 1);
  Engine::Pause();
  EXPECT_THAT(Saved(), SizeIs(3));
  Restart();
  EXPECT_THAT(Add()->Queue(), SizeIs(3));
}

TEST_F(TamsinTrackerTest, FailedSaveIsRetriedLater) {
  const std::string file = PersistentFolder() + "/iitit.bin";
  // A folder with the name of the temporary file makes the write fail.
  Files::MakeFolder(file + "_temp/inside");
  tracker->Track("first", 1);
  Frame();
  EXPECT_THAT(Saved(), IsEmpty());
  Files::Delete(file + "_temp");
  Run(11);
  EXPECT_THAT(Saved(), ElementsAre("first"));
}

TEST_F(TamsinTrackerTest, MessagesAreSigned) {
  std::string message = "x", sign = "x";
  tracker->BuildMessage({}, message, sign);
  EXPECT_EQ(message + sign, "");

  tracker->appId = "tansy";
  tracker->signKey = "key";
  tracker->UpdateUser("ü");
  tracker->UpdateConfVersion(7);
  tracker->Track("buy", 2, {"a", "", "c"});
  tracker->BuildMessage(tracker->Queue(), message, sign);
  EXPECT_EQ(
      message,
      R"({"app":"tansy","client":"Android","uid":")" + tracker->TrackId().id +
          R"(","confVersion":7,"ver":"1.0.0","fbid":"\u00fc","events":[{"action":"buy","level":2,"time":")" +
          std::to_string(Engine::Options().startSecond) + R"(","v1":"a","v3":"c"}]})");
  EXPECT_EQ(sign, ZellSecurity::Md5Sum(message + "key"));
}

TEST_F(TamsinTrackerTest, DeviceIdIsKept) {
  const DeviceID id = tracker->TrackId();
  EXPECT_FALSE(id.id.empty());
  const std::string file = PersistentFolder() + "/wtobqb.vcp";
  const std::string bytes = Files::Read(file).value_or("");
  EXPECT_FALSE(bytes.empty());
  EXPECT_EQ(bytes.find(id.id), std::string::npos) << "The id is stored as readable text.";
  EXPECT_EQ(Add()->TrackId(), id);
  FileUtil::WriteAllBytes(file, "no such thing");
  EXPECT_EQ(Add()->TrackId(), id) << "If the file is damaged, the same id must be created again.";
  EXPECT_EQ(Files::Read(file), bytes);
}

TEST_F(TamsinTrackerTest, OldIdFileIsConvertedIfPossible) {
  const std::string file = PersistentFolder() + "/wtobqb.vcp";
  const DeviceID own = NativeUtil::GetDeviceIdentifier();
  const std::pair<const char*, DeviceID> cases[] = {
      {R"({"deviceID":{"type":"3","id":42}})", {DeviceIDType::AAID, "42"}},
      {R"({"deviceID":{"type":"three","id":"x"}})", own},
      {R"({"deviceID":{"type":3}})", own},
  };
  for (const auto& [text, id] : cases) {
    FileUtil::WriteAllBytes(file, Crypter::Encrypt(text, tracker->cacheInfoCipherKey));
    EXPECT_EQ(Add()->TrackId(), id) << text;
  }
}

TEST_F(TamsinTrackerTest, DeviceInfoIsTracked) {
  const std::pair<std::vector<int>, std::string> cases[] = {
      {{1, 2, 3, 4, 5, 7}, "1-5|7"}, {{10}, "A"}, {{2, 3, 11}, "2-2|B"}, {{}, ""}};
  for (const auto& [formats, text] : cases) EXPECT_EQ(TamsinTracker::FormatRuns(formats), text);
  tracker->TrackDeviceInfo();
  EXPECT_THAT(tracker->Queue().back().v, SizeIs(8));
  tracker->TrackInstall();
  EXPECT_EQ(tracker->Queue().back().v.at(3), "00:00:00");
}

}  // namespace
}  // namespace tansy

/*
 * Checks the queue of timed gift packs: how packs enter it at a new level, leave it when they are
 * bought or run out, and survive saving, loading and a cloud restore. The fixture replaces the
 * pack table with five small packs, so expected ids and durations come from its constructor. The
 * tests set a level, move the device's clock or write a saved string, then compare the queue and
 * the seconds left. The pack at the front is the one on offer, and PushGiftEndTime belongs to it
 * alone.
 */
#include "engine/core/Clock.h"
#include "game/board/player/PlayerData.h"
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;
using Queue = std::vector<int32_t>;

constexpr int32_t Hour = 3600;

class GiftPackageManagerTest : public GameTest {
 protected:
  // Pack 11 turns into 13 through ReplaceBag, 12 and 13 have no successor, 14 has no DisappearTime
  // and so can't be offered, and 15 names that unusable 14 as its replacement. Pack 13 has no
  // UnlockLevel, so it enters the queue only in place of 11.
  GiftPackageManagerTest() {
    GiftPackageDefinition::GiftDefinitionsDict->Clear();
    Add({.GiftId = 11,
         .GiftType = GiftPackageType::NovicePackage,
         .UnlockLevel = 7,
         .DisappearTime = Hour,
         .ReplaceBag = 13});
    Add({.GiftId = 12,
         .GiftType = GiftPackageType::SpecialOfferPackage,
         .UnlockLevel = 7,
         .DisappearTime = 2 * Hour});
    Add({.GiftId = 13, .GiftType = GiftPackageType::Novice2Package, .DisappearTime = 3 * Hour});
    Add({.GiftId = 14, .UnlockLevel = 7});
    Add({.GiftId = 15, .UnlockLevel = 8, .DisappearTime = Hour, .ReplaceBag = 14});
  }
  static void Add(GiftPackageDefinition pack) {
    GiftPackageDefinition::GiftDefinitionsDict->Set(pack.GiftId,
                                                    std::make_shared<GiftPackageDefinition>(pack));
  }
  static GiftPackageManager& Packs() { return GiftPackageManager::Instance(); }
  // The handler takes no level as an argument, so CurrentExpLevel must be set before the call.
  static void Reach(int32_t level) {
    GameManager::Instance()->playerData->CurrentExpLevel = level;
    Packs().TryAddGiftByLevelUp();
  }
  /// Returns the seconds until the pack that is offered now ends, by the device's clock.
  static int64_t SecondsLeft() {
    return Packs().PushGiftEndTime.UnixSeconds() - TimerSystem::UtcNow().UnixSeconds();
  }
};

TEST_F(GiftPackageManagerTest, PacksAreOfferedOneAfterAnother) {
  Packs().SetIsNYOpen(false);
  Reach(7);
  EXPECT_EQ(Packs().GiftIndexList, (Queue{11, 12})) << "A pack without a duration was added to the queue.";
  EXPECT_EQ(SecondsLeft(), Hour);
  EXPECT_TRUE(Packs().GetIsNYOpen());
  EXPECT_TRUE(Packs().IsPushingNovice());
  Reach(7);
  EXPECT_EQ(Packs().GiftIndexList, (Queue{11, 12}));

  // One second past the end of pack 11. GetIsPop is more than a query: it notices the end and puts
  // 13 in the place of 11, ahead of 12, with a fresh three hours.
  Clock::ShiftDevice(TimeSpan::FromSeconds(Hour + 1));
  EXPECT_TRUE(Packs().GetIsPop());
  EXPECT_EQ(Packs().GiftIndexList, (Queue{13, 12}));
  EXPECT_EQ(SecondsLeft(), 3 * Hour);
  EXPECT_FALSE(Packs().IsPushingNovice());
  // Pack 13 has no ReplaceBag, so buying it just removes it, and 12 starts with its own two hours.
  Packs().BuyPushNextGiftPackage();
  EXPECT_EQ(Packs().GiftIndexList, Queue{12});
  EXPECT_EQ(SecondsLeft(), 2 * Hour);
  Packs().OpenGiftPackageView();
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI()) << "A panel opened for a type of pack that has none.";
  Packs().BuyPushNextGiftPackage();
  EXPECT_FALSE(Packs().GetIsPop());
  EXPECT_EQ(SaveUtils::GetString("GiftPackage"),
            R"({"GiftIndexList":[],"PushGiftEndTime":"1/1/0001 12:00:00 AM +00:00"})");
}

/// If the server's time differs from the device's clock, the offer of a pack may end too early. The next pack
/// must still be offered for its full time.
TEST_F(GiftPackageManagerTest, DifferingClocksEndOnePackAtMost) {
  // The clock jumps after the end of pack 11 was set. The end of 13 must then be counted from the
  // shifted clock, so that five more checks don't drop 13 as well.
  for (const int hours : {-1, 1, -400, 400}) {
    SCOPED_TRACE(hours);
    Packs().GiftIndexList.clear();
    Packs().PushGiftEndTime = DateTime::Min;
    Reach(7);
    Clock::ShiftDevice(TimeSpan::FromHours(hours));
    Packs().TimeOutPushNextGiftPackage();
    EXPECT_EQ(SecondsLeft(), 3 * Hour);
    for (int i = 0; i < 5; ++i) EXPECT_TRUE(Packs().GetIsPop());
    EXPECT_EQ(Packs().GiftIndexList, (Queue{13, 12}));
    Clock::ShiftDevice(TimeSpan::FromHours(-hours));
  }
}

TEST_F(GiftPackageManagerTest, PacksThatCantBeOfferedLeaveTheQueue) {
  // Level 8 queues only pack 15. When it ends, its replacement 14 can't be offered, so nothing is
  // left.
  Reach(8);
  Packs().TimeOutPushNextGiftPackage();
  EXPECT_EQ(Packs().GiftIndexList, Queue{}) << "A pack without a duration has replaced another one.";

  // Loading drops 99, which has no definition, and 14, which has no duration, and keeps the order
  // of the rest. An end time that can't be parsed must not count as one that has passed.
  SaveUtils::SetString("GiftPackage", R"({"GiftIndexList":[99,14,13,11],"PushGiftEndTime":"soon"})");
  Packs().LoadData();
  EXPECT_EQ(Packs().GiftIndexList, (Queue{13, 11}));
  EXPECT_TRUE(Packs().GetIsPop());
  EXPECT_EQ(Packs().GiftIndexList, (Queue{13, 11}))
      << "The pack that is first now must be offered for its full duration.";

  SaveUtils::SetString("GiftPackage",
                       R"({"GiftIndexList":[11],"PushGiftEndTime":"1/1/2090 12:00:00 AM +00:00"})");
  Packs().LoadData();
  EXPECT_EQ(SecondsLeft(), Hour)
      << "An end that was saved with a wrong clock must be limited to the pack's duration.";
  EXPECT_EQ(SaveUtils::GetString("GiftPackage").find("2090"), std::string::npos)
      << "The limited end must be saved, so that the next start doesn't extend the offer again.";
}

TEST_F(GiftPackageManagerTest, CloudRestoresTheQueue) {
  Reach(7);
  const auto record = Packs().GetSaveDataToFirestore();
  EXPECT_EQ(record.At("indexList"), "[11,12]");
  const OrderedMap<std::string, std::string> empty{{"indexList", "[]"}};
  Packs().SetSaveDataFromFirestore(&empty);
  EXPECT_EQ(Packs().GiftIndexList, Queue{});
  Packs().LoadData();
  EXPECT_EQ(Packs().GiftIndexList, Queue{}) << "The empty queue was not saved.";
  Packs().SetSaveDataFromFirestore(&record);
  EXPECT_EQ(Packs().GiftIndexList, (Queue{11, 12}));
  EXPECT_EQ(SecondsLeft(), Hour);
  // The saved end leaves one hour, which was meant for pack 11. Once 99 is dropped, 12 is at the
  // front and needs its own two hours.
  const OrderedMap<std::string, std::string> older{{"indexList", "[99,12]"},
                                                   {"endTime", record.At("endTime")}};
  Packs().SetSaveDataFromFirestore(&older);
  EXPECT_EQ(SecondsLeft(), 2 * Hour)
      << "The pack must get its full duration, not the rest of the duration of a removed pack.";
  // A missing record and an unreadable one must both leave the queue as the good record set it.
  Packs().SetSaveDataFromFirestore(&record);
  Packs().SetSaveDataFromFirestore(nullptr);
  const OrderedMap<std::string, std::string> broken{{"indexList", "[1"}, {"endTime", "?"}};
  ExpectError("The gift packs of the cloud's record");
  Packs().SetSaveDataFromFirestore(&broken);
  EXPECT_EQ(Packs().GiftIndexList, (Queue{11, 12}));
}

}  // namespace
}  // namespace tansy

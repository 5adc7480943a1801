/*
 * Checks how the manager counts the harvests and the ripening time of a tree, across restarts, a
 * new day and a wrong device clock. The tests give it a tree definition directly and read the
 * result through Apple(). After a restart, Plant() has to run before TryRefreshDataTomorrow(), so
 * that the refresh finds the tree.
 */
#include "engine/core/Clock.h"
#include "game/events/wishing_trees/WishingTreeDefinition.h"
#include "game/events/wishing_trees/WishingTreeManager.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class WishingTreeManagerTest : public GameTest {
 protected:
  WishingTreeManagerTest() {
    tree_.itemId = "Apple";
    tree_.matureTime = 600;
    tree_.outputTime = 3;
    Plant();
  }
  void Plant() const { *WishingTreeDefinition::wishTreeItemList = {tree_}; }
  static WishingTreeManager& Trees() { return WishingTreeManager::Instance(); }
  /// Returns how often the apple tree can still be picked today, and the seconds until it can be picked
  /// again.
  static std::pair<int, int> Apple() {
    // A tree without data is read as a default record, so a comparison fails instead of the
    // access.
    const auto data = Trees().ReturnWishTreeData("Apple").value_or(WishTreeItemData());
    const TimeSpan left = data.EndTime - Osprey::Timer::TimerSystem::ServerUtcNow();
    return {data.leftOutputTimeToday, static_cast<int>(std::round(left.TotalSeconds()))};
  }

  WishingTreeDefinition tree_;
};

TEST_F(WishingTreeManagerTest, TreeCanBePickedALimitedNumberOfTimesADay) {
  Trees().TryRefreshDataTomorrow();
  EXPECT_FALSE(Trees().ReturnWishTreeData("Apple"));
  Trees().TrySaveData(tree_);
  EXPECT_EQ(Apple(), std::pair(3, 600));
  Run(60);
  // Saving a tree that is already growing must not start its time again: 600 - 60 leaves 540
  // seconds. Picking it does start again, and uses one of the three harvests.
  Trees().TrySaveData(tree_);
  EXPECT_EQ(Apple(), std::pair(3, 540));
  Trees().TryCollectResources(tree_);
  EXPECT_EQ(Apple(), std::pair(2, 600));
  Restart();
  Plant();
  Trees().TryRefreshDataTomorrow();
  EXPECT_EQ(Apple().first, 2);
  Restart(24 * 3600);
  Plant();
  Trees().TryRefreshDataTomorrow();
  EXPECT_EQ(Apple().first, 3);
}

TEST_F(WishingTreeManagerTest, FastClockNeitherStopsNorRepeatsTheTree) {
  // The tree is saved and picked while the device is 400 days ahead. Once the clock is right
  // again, the wait must be 600 seconds, not 400 days, and the harvest must stay used.
  Clock::ShiftDevice(TimeSpan::FromDays(400));
  Restart();
  Trees().TrySaveData(tree_);
  Trees().TryCollectResources(tree_);
  Clock::ShiftDevice(TimeSpan::FromDays(-400));
  Restart();
  Plant();
  Trees().TryRefreshDataTomorrow();
  EXPECT_EQ(Apple(), std::pair(2, 600));
}

}  // namespace
}  // namespace tansy

/*
 * Checks how groups of skins are turned into sets of three looks that may be shown together, and
 * how skins and their groups are found by id. Both tables are given as text, and Init builds the
 * lookups from them.
 */
#include <gmock/gmock.h>

#include "game/map/skins/SkinConfig.h"
#include "game/map/skins/SkinGroupStatus.h"
#include "game/shell/tables/TablesTest.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::SizeIs;

class SkinConfigTest : public TablesTest {
 protected:
  // In "Seats", looks 1 and 2 exclude each other. "More" has only two looks and shares "Couch"
  // with "Seats".
  SkinConfigTest()
      : TablesTest(R"(
          "SkinGroupConfig": {"sheet": {
            "Seats": {"skinIds": ["Couch"], "index": [1, 2, 3, 4], "mutex": [[1, 2]]},
            "More": {"skinIds": ["Couch", "Bench"], "index": [1, 2]}}},
          "SkinConfig": [{"id": "Couch", "index": 1, "objs": ["A"]}, {"id": "Couch", "index": 2, "objs": ["A", "B"]}])") {
    SkinConfig::Current().Init();
  }
};

TEST_F(SkinConfigTest, GroupOffersThreeLooksThatGoTogether) {
  const SkinConfig& skins = SkinConfig::Current();
  using Three = std::set<int32_t>;
  // Four looks give four sets of three. {1, 2, 3} and {1, 2, 4} contain the excluded pair, so two
  // sets remain.
  EXPECT_THAT(skins.GetGroupItems("Seats")->AllIndexGroups, ElementsAre(Three{1, 3, 4}, Three{2, 3, 4}));
  EXPECT_THAT(SkinGroupStatus(nullptr, "Seats").UnlockSkins(), SizeIs(3));
  EXPECT_THAT(SkinGroupStatus(nullptr, "More").UnlockSkins(), SizeIs(0))
      << "A group with too few looks must offer none.";
  EXPECT_EQ(skins.GetGroupIdBySkinId("Couch"), "Seats")
      << "If a thing is in two groups, the first one must be used.";
  // The key joins id and index with an underscore, so the id alone finds nothing.
  EXPECT_THAT(skins.GetItem("Couch_2")->objs, ElementsAre("A", "B"));
  EXPECT_EQ(skins.GetItem("Couch"), nullptr);
}

}  // namespace
}  // namespace tansy

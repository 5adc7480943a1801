/*
 * Saves and loads records to check that text which can't be read is reported once and kept under a
 * second key instead of being lost. The tests damage a record by writing raw text over its key
 * with `SaveUtils` and then load it repeatedly.
 */
#include <gmock/gmock.h>

#include "sdk/foundation/SdkTest.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/SavedRecord.h"

namespace tansy::Osprey::SaveData {

class SavedRecordTest : public SdkTest {};

TEST_F(SavedRecordTest, UnreadableRecordIsSetAside) {
  using Counts = OrderedMap<std::string, int32_t>;
  Counts counts{{"kept", 1}};
  EXPECT_FALSE(SavedRecord::Load("counts", counts));

  SavedRecord::Save("counts", Counts{{"b", 2}, {"a", 3}});
  // Loading replaces the whole map, so "kept" is gone afterwards.
  EXPECT_TRUE(SavedRecord::Load("counts", counts));
  EXPECT_EQ(counts, (Counts{{"b", 2}, {"a", 3}}));

  ExpectError("What is saved under counts can't be read");
  SaveUtils::SetString("counts", "{broken");
  for (int i = 0; i < 3; ++i) SavedRecord::Load("counts", counts);  // Logged only once.
  // The failed loads left the caller's map as it was.
  EXPECT_EQ(counts.At("a"), 3);
  SavedRecord::Save("counts", counts);
  ExpectError("What is saved under counts can't be read");
  SaveUtils::SetString("counts", "{worse");
  for (int i = 0; i < 3; ++i) SavedRecord::Load("counts", counts);
  // The second damaged text gets a numbered key so that it doesn't overwrite the first. Repeated
  // loads of the same text add no further copy.
  EXPECT_EQ(SaveUtils::GetString("counts_unreadable"), "{broken");
  EXPECT_EQ(SaveUtils::GetString("counts_unreadable-2"), "{worse");
  EXPECT_FALSE(SaveUtils::HasKey("counts_unreadable-3"));

  ExpectError("What is saved under number can't be read: \"many\" is no whole number");
  // A missing number gives no value, which callers can tell from a saved 0.
  EXPECT_EQ(SavedRecord::LoadNumber("number"), std::nullopt);
  SaveUtils::SetInt("number", -5);
  EXPECT_EQ(SavedRecord::LoadNumber("number"), -5);
  SaveUtils::SetString("number", "many");
  EXPECT_EQ(SavedRecord::LoadNumber("number"), std::nullopt);
  EXPECT_EQ(SaveUtils::GetString("number_unreadable"), "many");
}

TEST_F(SavedRecordTest, TwoRecordsUnderOneKeyAreReported) {
  SavedRecord::Save("shared", OrderedMap<std::string, int32_t>());
  // The same key is used for maps with different value types, first for saving and then for
  // loading.
  ExpectError("Two records are saved under shared");
  OrderedMap<std::string, std::string> other;
  SavedRecord::Load("shared", other);
}

}  // namespace tansy::Osprey::SaveData

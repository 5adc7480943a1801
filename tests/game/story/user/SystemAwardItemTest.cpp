/*
 * Checks how award texts and system ids become items, that items survive a round trip through
 * JSON, and how their counts are added up.
 */
#include <gtest/gtest.h>

#include "game/story/user/SystemAwardItem.h"

namespace tansy {
namespace {

TEST(SystemAwardItemTest, TextIsParsedIntoTypeKindAndCount) {
  // Energy has no kind, so its middle part "x" is read as subType 0.
  const std::pair<const char*, const char*> cases[] = {
      {"Skin-house_2-1", "[SystemAwardItem] type = Skin, subType = house_2, num = 1"},
      {"Energy-x-10", "[SystemAwardItem] type = Energy, subType = 0, num = 10"},
      {"Prop-Spoon-3", "[SystemAwardItem] type = Prop, subType = Spoon, num = 3"}};
  std::vector<SystemAwardItem> items;
  for (const auto& [text, read] : cases) {
    items.push_back(SystemAwardItem::FromText(text, TrackGotSource::Edit));
    EXPECT_EQ(items.back().ToString(), read);
    EXPECT_EQ(SystemAwardItem::FromJson(items.back().SerializeToJson()).ToString(), read);
  }
  items.push_back(SystemAwardItem::FromSystemId("Prop-Cross", 2));
  // Without a kind, all props count: 3 Spoon and 2 Cross make 5. With Cross given, only the 2 are
  // left.
  EXPECT_EQ(SystemAwardItem::GetAwardNum(items, SysteItemType::Prop), 5);
  EXPECT_EQ(SystemAwardItem::GetAwardNum(items, SysteItemType::Prop, PropsType::Cross), 2);
}

}  // namespace
}  // namespace tansy

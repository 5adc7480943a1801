/*
 * Checks the type queries of ReflectionUtils on a small family of structs, and the factories found
 * for IDataModel.
 */
#include <gtest/gtest.h>

#include "game/story/characters/CharacterInfoUserModel.h"
#include "game/story/user/IDataModel.h"

namespace tansy {
namespace {

struct Plant {};
struct Tree : Plant {};
struct Apple : Tree {};
struct Stone {};

TEST(ReflectionUtilsTest, RecognizesSubtypesAndLeafTypes) {
  EXPECT_TRUE((ReflectionUtils::IsSubType<Apple, Plant>()));
  EXPECT_FALSE((ReflectionUtils::IsSubType<Plant, Apple>()));
  // Plant and Tree are dropped because Apple derives from both. Stone stays, being unrelated.
  EXPECT_EQ((ReflectionUtils::FilterLeafNodeTypes<Plant, Tree, Apple, Stone>()),
            (std::set<std::type_index>{typeid(Apple), typeid(Stone)}));
  EXPECT_TRUE(ReflectionUtils::GetTypesByInterface<Plant>().empty());
  const auto models = ReflectionUtils::GetTypesByInterface<IDataModel>();
  ASSERT_EQ(models.size(), 1u);
  // Each entry is a factory, so it is called to get a model.
  EXPECT_TRUE(std::dynamic_pointer_cast<CharacterInfoUserModel>(models.front()()));
}

}  // namespace
}  // namespace tansy

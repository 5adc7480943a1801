#include <filesystem>
#include <fstream>

#include "base/Log.h"
#include "engine/assets/ContentTest.h"
#include "toolkit/devtools/GameProtoTypeActionManager.h"
#include "toolkit/devtools/IOExtentions.h"
#include "toolkit/devtools/LogManager.h"
#include "toolkit/devtools/OspreyCnfManager.h"
#include "toolkit/devtools/StringTools.h"
#include "toolkit/ui_animation/ActionSteps.h"

namespace tansy::OspreyCore {
namespace {

TEST(StringToolsTest, ChecksNamesAndCutsFileNamesFromPaths) {
  EXPECT_EQ(StringTools::Combine({}), "");
  EXPECT_EQ(StringTools::Combine({"a", "", "b"}), "ab");
  const struct {
    const char* text;
    bool isName;
  } names[] = {{"", false},   {"\n", false},   {"a-b", false},    {"é", false},
               {"_a1", true}, {"_a1\n", true}, {"_a1\n\n", false}};
  for (const auto& [text, isName] : names)
    EXPECT_EQ(StringTools::IsStringOnlyContainEnglishNumber(text), isName) << text;
  const std::pair<const char*, const char*> paths[] = {{"ui/Shop.prefab", "Shop"},
                                                       {"a.b/c\\Shop.tar.gz", "Shop.tar"},
                                                       {"Shop.prefab", ""},
                                                       {"ui.x/Shop", ""},
                                                       {"ui/", ""}};
  for (const auto& [path, name] : paths) EXPECT_EQ(StringTools::GetFileNamePath(path), name) << path;
}

class FrameworkToolsTest : public ContentTest {
 protected:
  FrameworkToolsTest()
      : ContentTest(
            {{"data/OspreyCnfData.json", R"({"type": "OspreyCnfData", "cnfShop": [{"count": 5, "cost": 0.99}],
          "cnfLevelAwards": [{"level": 2, "type": "Spoon"}], "cnfLevelChapter": [1, 4]})"}}) {}
};

TEST_F(FrameworkToolsTest, SettingsAreReadFromTheirAsset) {
  const Ref<OspreyCnfManager> manager = OspreyCnfManager::Instance();
  ASSERT_TRUE(manager->getShopGoldData());
  EXPECT_EQ(manager->getShopGoldData()->at(0).cost, 0.99f);
  EXPECT_EQ(manager->getLevelAwards()->at(0).type, CnfPropType::Spoon);
  EXPECT_EQ(*manager->getLevelChapter(), (std::vector<int32_t>{1, 4}));
}

TEST_F(FrameworkToolsTest, FoldersAreMadeEmptiedAndDeleted) {
  const std::string folder = IOExtentions::CombinePath(PersistentFolder(), "a/b"),
                    file = IOExtentions::CombinePath(folder + "/", "file");
  EXPECT_EQ(file, PersistentFolder() + "/a/b/file");
  EXPECT_EQ(IOExtentions::CombinePath(folder, "/file"), "/file");
  EXPECT_FALSE(IOExtentions::DeleteFileIfExists(file));
  IOExtentions::EmptyDirIfExists(folder);
  EXPECT_TRUE(std::filesystem::is_empty(folder));
  std::ofstream(file) << "text";
  EXPECT_TRUE(IOExtentions::DeleteFileIfExists(file));
  std::ofstream(file) << "text";
  EXPECT_EQ(IOExtentions::CreateDirIfNotExists(folder), folder);
  EXPECT_TRUE(std::filesystem::exists(file));
  EXPECT_ANY_THROW(IOExtentions::CreateDirIfNotExists(file + "/below"))
      << "An error of the file system must reach the caller.";
  IOExtentions::EmptyDirIfExists(folder);
  EXPECT_TRUE(std::filesystem::is_empty(folder));
  IOExtentions::DeleteDirIfExists(folder);
  IOExtentions::DeleteDirIfExists(folder);
  EXPECT_FALSE(std::filesystem::exists(folder));
}

TEST_F(FrameworkToolsTest, LaterCreatorReplacesTheFirst) {
  GameProtoTypeActionManager& manager = GameProtoTypeActionManager::Instance();
  manager.RegistGameAction("step", &ActionBase::Create);
  manager.RegistGameAction("step", &ActionScale::Create);
  EXPECT_EQ(manager.GetRegistGameActionCreateDic().size(), 1u);
  EXPECT_TRUE(std::dynamic_pointer_cast<ActionScale>(manager.GetRegistGameActionCreateDic().at("step")()));
}

TEST_F(FrameworkToolsTest, LogFormatsOnlyWithArguments) {
  const Log::Listener before =
      Log::SetListener([this](LogLevel, std::string_view text) { Note(std::string(text)); });
  LogManager::Log("{0}");
  LogManager::Log("{0} of {1}", 3, "five");
  Log::SetListener(before);
  EXPECT_EQ(happened, (std::vector<std::string>{"{0}", "3 of five"}));
}

}  // namespace
}  // namespace tansy::OspreyCore

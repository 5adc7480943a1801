/*
 * Checks a loader that works through a queue of encrypted configs and plain resources. Two batches
 * are requested in a row, and the test runs frames until the loader reports that all is done. The
 * events go into `happened`, so their order can be compared in one step.
 */
#include "engine/assets/ContentTest.h"
#include "game/shell/assets/ResourceManagerSingleton.h"
#include "toolkit/crypto/Crypter.h"

namespace tansy {
namespace {

class ResourceManagerSingletonTest : public ContentTest {
 protected:
  ResourceManagerSingletonTest()
      : ContentTest({{"shipped/config/shop.conf", Crypter::Encrypt(R"({"gems": 5})", "abcde12345")},
                     {"shipped/config/map.conf", Crypter::Encrypt("{}", "another")},
                     {"shipped/hello.txt", "hello"}}) {
    ResourceManagerSingleton::Password = "abcde12345";
  }
  // The password is static and would otherwise carry over into later tests.
  ~ResourceManagerSingletonTest() override { ResourceManagerSingleton::Password.clear(); }
};

TEST_F(ResourceManagerSingletonTest, FilesAreLoadedOneAfterAnother) {
  const Ref<ResourceManagerSingleton> files = ResourceManagerSingleton::Instance();
  files->ItemLoadComplete.Add(this, [this](const ResourceItem& item) { Note(item.name); });
  files->AllLoadComplete.Add(this, [this] { Note("all"); });
  ExpectError("map.conf");
  files->LoadConfigs({"shop", "map"});
  files->LoadResources({{"greeting", ResourceType::Text, files->streamingAssetsURL() + "hello.txt"},
                        {"absent", ResourceType::Text, files->streamingAssetsURL() + "absent.txt"}});
  // The limit of 100 frames makes the test fail instead of hanging if the last event doesn't come.
  for (int i = 0; i < 100 && (happened.empty() || happened.back() != "all"); ++i) Frame();
  // Items that fail are announced as well, and "all" comes once, after both batches.
  EXPECT_EQ(happened, (std::vector<std::string>{"shop", "map", "greeting", "absent", "all"}));

  EXPECT_FALSE(files->IsConfigLoaded("map"));
  EXPECT_FALSE(files->IsResourceLoaded("absent", ResourceType::Text));
  EXPECT_EQ(files->GetText("greeting"), "hello");
  EXPECT_EQ(files->GetConfig("shop", true).GetInt("gems"), 5);
  // Reading with `true` removes the config from the loader, so a second read finds nothing.
  EXPECT_TRUE(files->GetConfig("shop").isNull());
}

}  // namespace
}  // namespace tansy

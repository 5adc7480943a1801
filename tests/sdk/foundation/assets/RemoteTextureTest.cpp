/*
 * Tests that pictures from web addresses are fetched, checked and kept in files below the folder
 * `pictures`. Most tests get their pictures from `server`, whose replies can be exchanged between
 * two loads. `Load` and `Download` note their outcome in `happened` and run frames until a note
 * has arrived. The noted widths and the number of requests then show whether a picture came from
 * the server or from its file.
 */
#include <chrono>
#include <gmock/gmock.h>
#include <thread>

#include "engine/files/Files.h"
#include "engine/web/Web.h"
#include "sdk/foundation/assets/RemoteTextureSystem.h"
#include "support/EngineTest.h"
#include "support/HttpServer.h"

namespace tansy::Osprey::Common {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

// The width serves as a mark: `Load` notes it, so pictures of 20 and 30 pixels can be told apart.
std::string Picture(int width, int height = 4) {
  return Texture(width, height, {255, 0, 0, 255}).EncodePng();
}

class RemoteTextureTest : public EngineTest {
 protected:
  RemoteTextureTest() { server.Reply("/img/a.png", {.body = Picture(20)}); }

  /// Loads a picture from a URL and waits for it. Adds the picture's width, or "failed", to `happened`.
  void Load(const std::string& address) {
    RemoteTextureSystem::LoadTextureAsync(
        address, [this](const std::shared_ptr<Texture>& texture) { Note(std::to_string(texture->Width())); },
        [this] { Note("failed"); });
    Wait();
  }
  void Download(const std::string& address) {
    RemoteTextureSystem::DownloadTextureAsync(
        address, [this] { Note("done"); }, [this] { Note("failed"); });
    Wait();
  }
  // Runs frames until either callback has noted something. After five seconds it gives up without
  // an error, and the test then fails when it compares `happened`. The short sleep lets real time
  // pass between frames, which a server needs to answer.
  void Wait() {
    const size_t before = happened.size();
    const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(5);
    while (happened.size() == before && std::chrono::steady_clock::now() < latest) {
      Frame();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
  std::string FileOf(const std::string& address) const {
    return PersistentFolder() + "/pictures/" + address.substr(std::string("http://").size());
  }

  HttpServer server;
};

TEST_F(RemoteTextureTest, PictureIsFetchedOnceAndThenReadFromItsFile) {
  const std::string address = server.Address("/img/a.png");
  EXPECT_FALSE(RemoteTextureSystem::HasTextureCache(address));
  Load(address);
  EXPECT_TRUE(RemoteTextureSystem::HasTextureCache(address));
  // `substr(4)` cuts off "http". The scheme and its case must not matter for the cache, so all
  // three spellings lead to the same file.
  EXPECT_TRUE(RemoteTextureSystem::HasTextureCache("https" + address.substr(4)));
  EXPECT_TRUE(RemoteTextureSystem::HasTextureCache("HTTP" + address.substr(4)));
  EXPECT_EQ(Files::Read(FileOf(address)), Picture(20));

  // The server has a wider picture from now on. The next `Load` still notes 20 because it reads
  // the file, `Download` replaces the file, and the last `Load` notes 30. Only the first `Load`
  // and the `Download` send a request.
  server.Reply("/img/a.png", {.body = Picture(30)});
  Load(address);
  Download(address);
  Load(address);
  EXPECT_THAT(happened, ElementsAre("20", "20", "done", "30"));
  EXPECT_EQ(server.Received().size(), 2u);
}

TEST_F(RemoteTextureTest, HostsNamedLikeGameFilesDontBlockThem) {
  // Answers all requests directly, since these hosts don't exist.
  Web::AnswerWith([](const WebCall&) { return WebAnswer{.body = Picture(20)}; });
  // These hosts have the names of a folder and a file that the game uses in its persistent folder.
  // The cached pictures must not occupy these names.
  for (const char* address : {"HTTPS://device/store.db", "http://preferences.json/a.png"}) {
    Load(address);
    EXPECT_TRUE(RemoteTextureSystem::HasTextureCache(address)) << address;
  }
  EXPECT_THAT(happened, ElementsAre("20", "20"));
  for (const char* own : {"/device", "/preferences.json"})
    EXPECT_FALSE(Files::IsTaken(PersistentFolder() + own)) << own;
}

TEST_F(RemoteTextureTest, DamagedFileIsFetchedAgain) {
  const std::string address = server.Address("/img/a.png");
  Load(address);
  // Keeps just the first 30 bytes of the picture. The loader must notice that it can't be decoded,
  // fetch the picture again and overwrite the file.
  Files::Write(FileOf(address), Picture(20).substr(0, 30));
  Load(address);
  EXPECT_THAT(happened, ElementsAre("20", "20"));
  EXPECT_EQ(Files::Read(FileOf(address)), Picture(20));
}

TEST_F(RemoteTextureTest, AddressNeverReachesFilesOutsideTheCache) {
  const std::string host = server.Address("");
  // The steps upwards are once in the query and once in the path, and the last path has no file
  // name. Replies are set for all paths that may be requested, so that each load succeeds.
  for (const char* path : {"/a.png?x=/../../../../stolen.png", "/../../stolen.png", "/"}) {
    server.Reply("/a.png", {.body = Picture(20)});
    server.Reply("/stolen.png", {.body = Picture(20)});
    server.Reply("/", {.body = Picture(20)});
    Load(host + path);
    EXPECT_FALSE(RemoteTextureSystem::HasTextureCache(host + path)) << path;
  }
  EXPECT_THAT(happened, ElementsAre("20", "20", "20"))
      << "The pictures must be shown although they can't be stored in the cache.";
  // The pattern also finds names that go on after ".png".
  EXPECT_THAT(Files::List(PersistentFolder(), "*.png*"), IsEmpty());
  // A URL whose host and path match a file of the game must not find this file in the cache.
  Files::MakeFolder(PersistentFolder() + "/device");
  for (const char* file : {"preferences.json", "device/store.db", "./device/store.db"}) {
    Files::Write(PersistentFolder() + "/" + file, "{}");
    EXPECT_FALSE(RemoteTextureSystem::HasTextureCache(std::string("http://") + file)) << file;
  }
}

TEST_F(RemoteTextureTest, InvalidPicturesFailAndLeaveNoFile) {
  server.Reply("/text", {.body = "no picture"});
  // This is a complete picture, but one of 8 by 8 pixels counts as failed. `/missing.png` below
  // has no reply at all.
  server.Reply("/placeholder.png", {.body = Picture(8, 8)});
  server.Reply("/torn.png", {.body = Picture(20), .cutAfter = 30});
  for (const char* path : {"/text", "/placeholder.png", "/torn.png", "/missing.png"}) {
    Load(server.Address(path));
    Download(server.Address(path));
    EXPECT_FALSE(RemoteTextureSystem::HasTextureCache(server.Address(path))) << path;
  }
  // Four paths, each loaded and downloaded once, give eight failures.
  EXPECT_EQ(happened, std::vector<std::string>(8, "failed"));

  // A text that isn't a web address is ignored. Neither callback is called.
  happened.clear();
  for (const char* address : {"", "no address", "ftp://host.example/a.png"})
    RemoteTextureSystem::LoadTextureAsync(address, nullptr, [this] { Note("failed"); });
  // `Wait` would take its full five seconds here, because no note is expected.
  Run(0.1f);
  EXPECT_THAT(happened, IsEmpty());
}

TEST_F(RemoteTextureTest, SpriteCoversTheWholeTexture) {
  const auto sprite = RemoteTextureSystem::Texture2DToSprite(std::make_shared<Texture>(256, 128));
  EXPECT_EQ(sprite->area, (Area{0, 0, 256, 128}));
  EXPECT_EQ(sprite->pivot, Vec2(0, 0));
  // Without a texture there is no sprite, and null is returned.
  EXPECT_EQ(RemoteTextureSystem::Texture2DToSprite(nullptr), nullptr);
}

}  // namespace
}  // namespace tansy::Osprey::Common

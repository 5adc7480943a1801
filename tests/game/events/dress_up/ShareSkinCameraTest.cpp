/*
 * Takes a picture of a look named by an emoji and of one named "Nothing", and checks that each
 * path handed to the callback leads to a readable file.
 */
#include "engine/assets/Assets.h"
#include "engine/files/Files.h"
#include "game/events/dress_up/ShareSkinCamera.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class ShareSkinCameraTest : public GameTest {};

TEST_F(ShareSkinCameraTest, TakesAPictureOfAnyLook) {
  const Ref<ShareSkinCamera> camera = Assets::Instantiate("ShareSkinCamera")->Get<ShareSkinCamera>();
  for (const char* const look : {"🌷", "Nothing"}) {
    SCOPED_TRACE(look);
    std::string path;
    camera->TakePhotos(look, [&path](const std::string& picture) { path = picture; });
    Run(0.2f);
    // The path stays empty if the callback didn't run within 0.2 seconds.
    EXPECT_TRUE(Files::Read(path));
  }
}

}  // namespace
}  // namespace tansy

/*
 * Checks which of its three pictures a HeadIcon shows and which numbered icon it falls back to.
 * The head is built from templates in memory, told a user's id and an icon number, and then gets
 * news about loaded pictures through ModelBinder.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Image.h"
#include "game/widgets/legacy/HeadIcon.h"
#include "toolkit/binding/ModelBinder.h"

namespace tansy {
namespace {

class HeadIconTest : public ContentTest {
 protected:
  // The base class gets the content before `head_` is initialised, and `head_` needs it to
  // instantiate "Head". Only the icons 0 and 15 exist, with pictures that differ in name.
  HeadIconTest()
      : ContentTest({{"pictures/Nobody.png", Texture(8, 8, {255, 0, 0, 255}).EncodePng()},
                     {"pictures/Fox.png", Texture(8, 8, {0, 255, 0, 255}).EncodePng()},
                     {"templates/IconPrefabs/Avata0.json", R"({"Image": "Nobody"})"},
                     {"templates/IconPrefabs/Avata15.json", R"({"Image": "Fox"})"},
                     {"templates/Head.json", R"({
                        "HeadIcon": {"_iconImgFaceBook": "Photo", "_iconImgFaceBookEmpty": "Own", "_iconImgMM": "Mirror"},
                        "children": {"Photo": {"Image": {}}, "Own": {"Image": {}}, "Mirror": {"Image": {}}}})"}}) {
  }

  std::string Shown() {
    std::string shown;
    for (const char* name : {"Photo", "Own", "Mirror"})
      if (Object(name)->ActiveSelf()) shown += name;
    return shown;
  }

  Ref<HeadIcon> head_ = Assets::Instantiate("Head")->Get<HeadIcon>();
};

TEST_F(HeadIconTest, UnknownNumbersShowTheDefaultIcon) {
  // The same head takes all numbers in turn, so 16 also proves that the fox of 15 is replaced by
  // the default.
  for (const auto& [number, picture] :
       {std::pair(15, "Fox"), {16, "Nobody"}, {0, "Nobody"}, {-3, "Nobody"}}) {
    head_->SetFaceBookId("7", number);
    EXPECT_EQ(Object("Own")->Get<Image>()->GetSprite()->name, picture) << number;
  }
}

TEST_F(HeadIconTest, PhotoShowsOnceItHasLoaded) {
  ModelBinder::OnPropChanged(ModelPropKey::Picture, "");
  head_->SetFaceBookId("7", 1);
  // The head belongs to user 7, so news about 8 must not reveal the photo.
  ModelBinder::OnPropChanged(ModelPropKey::Picture, "8");
  // News that arrives while the head is hidden has no effect, not even after it is shown again.
  // The photo appears only when 7 is announced once more.
  head_->Object().SetActive(false);
  ModelBinder::OnPropChanged(ModelPropKey::Picture, "7");
  head_->Object().SetActive(true);
  EXPECT_EQ(Shown(), "Own");
  ModelBinder::OnPropChanged(ModelPropKey::Picture, "7");
  EXPECT_EQ(Shown(), "Photo");
}

}  // namespace
}  // namespace tansy

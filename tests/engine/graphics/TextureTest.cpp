/*
 * Checks how a Texture is encoded, decoded and loaded, using pictures built in the tests and two
 * tiny embedded ones in other formats. Pixels travel from a Texture through EncodePng and back
 * through Decode, or through a file that LoadLater opens, which yields the size at once and the
 * pixels later. Unreadable headers and oversized pictures end in a null result, while a width of
 * zero throws.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include "base/Background.h"
#include "base/Bytes.h"
#include "base/Errors.h"
#include "engine/files/Files.h"
#include "engine/graphics/PictureSize.h"
#include "engine/graphics/Texture.h"

namespace tansy {
namespace {

// Pictures of one pixel each, encoded in base64.
constexpr std::string_view Jpeg =
    "/9j/4AAQSkZJRgABAQEASABIAAD/2wBDAP//////////////////////////////////////////////////////////////////////"
    "////////////////wgALCAABAAEBAREA/8QAFBABAAAAAAAAAAAAAAAAAAAAAP/aAAgBAQABPxA=";
constexpr std::string_view WebP = "UklGRiIAAABXRUJQVlA4IBYAAAAwAQCdASoBAAEADsD+JaQAA3AAAAAA";

TEST(TextureTest, EncodedPictureIsReadBack) {
  Texture texture(3, 2);
  texture.Set(0, 0, {10, 20, 30, 40});
  texture.Set(2, 1, {1, 2, 3, 255});
  // Column 5 lies outside the width of 3 and must not spill into the next row: as a plain index, 5
  // would be 1 * 3 + 2, the pixel (2, 1) set above. Get instead clamps to the nearest edge, so
  // (99, 99) reads that same pixel.
  texture.Set(5, 0, {1, 1, 1, 1});
  const std::shared_ptr<Texture> read = Texture::Decode(texture.EncodePng());
  ASSERT_TRUE(read);
  EXPECT_EQ(read->Get(0, 0), (Pixel{10, 20, 30, 40}));
  EXPECT_EQ(read->Get(99, 99), (Pixel{1, 2, 3, 255}));
  EXPECT_THROW(Texture(0, 5), RangeError);
}

TEST(TextureTest, LoadLaterReadsTheSizeImmediatelyAndThePixelsWhenNeeded) {
  const std::string png = Texture(3, 2, {10, 20, 30, 255}).EncodePng();
  const std::string path = testing::TempDir() + "tansy-picture-" + std::to_string(getpid());
  const auto load = [&path](std::string_view bytes, Texture::Unpacking unpacking) {
    Files::Write(path, bytes);
    return Texture::LoadLater(path, unpacking);
  };
  for (const auto unpacking : {Texture::Unpacking::WhenNeeded, Texture::Unpacking::Beside}) {
    const std::shared_ptr<Texture> texture = load(png, unpacking);
    EXPECT_EQ(texture->Width(), 3);
    // Waiting here lets unpacking in the background finish before the next round overwrites the
    // same file.
    Background::WaitForAll();
    EXPECT_FALSE(texture->IsComing());
    EXPECT_EQ(texture->EncodePng(), png);
    EXPECT_EQ(texture->Get(2, 1), (Pixel{10, 20, 30, 255}));
  }
  // This file ends soon after the picture's width and height, so the pixels can't be read.
  EXPECT_EQ(load(FromBase64(WebP)->substr(0, 32), Texture::Unpacking::WhenNeeded)->Get(0, 0), Pixel());
  EXPECT_FALSE(load("no picture", Texture::Unpacking::Beside));
  Files::Delete(path);
}

TEST(TextureTest, RefusesDamagedAndOversizedPictures) {
  const std::string png = Texture(3, 2).EncodePng(), jpeg = *FromBase64(Jpeg), webp = *FromBase64(WebP);
  for (const std::string& picture : {png, jpeg, webp}) {
    EXPECT_TRUE(Texture::Decode(picture));
    // A PNG has its width at byte 16 and its height at byte 20, so 22 bytes end inside the height.
    for (const size_t length : {0, 4, 13, 22})
      EXPECT_FALSE(Texture::Decode(picture.substr(0, length))) << length;
  }
  EXPECT_FALSE(Texture::Decode("no picture"));
  EXPECT_FALSE(Texture::Load("/no/such/file.png"));

  // The width and height in the header are replaced by huge values. The picture must be refused before it is
  // unpacked.
  const auto claiming = [](std::string picture, size_t at, std::string_view size) {
    return picture.replace(at, size.size(), size);
  };
  // Marker (2 bytes), segment length (2) and sample precision (1) come before the height and then
  // the width, hence 5.
  const size_t frame = jpeg.find("\xFF\xC2") + 5;
  const std::tuple<std::string, int, int> claims[] = {
      {claiming(png, 16, {"\0\1\0\0\0\1\0\0", 8}), 65536, 65536},
      {claiming(jpeg, frame, "\xFF\xFF\xFF\xFE"), 65534, 65535},
      {claiming(webp, 26, "\xFF\x3F\xFF\x3F"), 16383, 16383}};
  for (const auto& [picture, width, height] : claims) {
    const std::optional<PictureSize> size = ReadPictureSize(picture);
    ASSERT_TRUE(size) << width;
    EXPECT_EQ(size->width, width);
    EXPECT_EQ(size->height, height);
    EXPECT_FALSE(Texture::Decode(picture));
  }
}

}  // namespace
}  // namespace tansy

/*
 * Checks the background that Surroundings draws around a picture: beside the picture it matches
 * the half on that side, and it follows a changed picture in small steps, one per BlendTowards
 * call.
 */
#include <gtest/gtest.h>

#include "engine/graphics/Painter.h"
#include "engine/graphics/Surroundings.h"

namespace tansy {

TEST(SurroundingsTest, AreaBesideThePictureContinuesItsColours) {
  Painter picture;
  const auto paint = [&picture](Color left, Color right) {
    picture.Begin(90, 160, right);
    picture.Box({0, 0, 45, 160}, {.top = left, .bottom = left});
    picture.Finish();
  };
  paint({1, 0, 0}, {0, 0, 1});
  Surroundings surroundings(320, 160, {115, 0, 205, 160});
  surroundings.BlendTowards(picture);
  const auto at = [&surroundings](float share) {
    const std::shared_ptr<Texture> shown = surroundings.ToTexture();
    return shown->Get(static_cast<int>(share * static_cast<float>(shown->Width())), shown->Height() / 2);
  };
  // The picture covers x from 115 to 205 of 320, so 0.32 (about 102) lies left of it and 0.68
  // (about 217) right of it.
  const Pixel left = at(0.32f), right = at(0.68f);
  EXPECT_GT(left.r, 150);
  EXPECT_LT(left.b, 30);
  EXPECT_GT(right.b, 150);
  EXPECT_LT(right.r, 30);

  // If the colours of the game's picture change suddenly, the background around it changes gradually.
  paint({0, 1, 0}, {0, 1, 0});
  uint8_t before = 0;
  for (int i = 0; i < 200; ++i) {
    surroundings.BlendTowards(picture);
    const uint8_t green = at(0.32f).g;
    EXPECT_LE(green - before, 12);
    before = green;
  }
  EXPECT_GT(before, 150);
}

}  // namespace tansy

/*
 * Tests the painter by the pixels it produces. A frame starts with `Begin`, collects boxes,
 * pictures, clips and masks, and is painted by `Finish`, which returns whether anything had to be
 * painted. Only then do the helpers of the fixture read colours or sum up light. Some tests
 * calculate the expected values, and others draw the same scene in two ways and compare the
 * results, above all to show that painting only the changed parts leaves no traces.
 */
#include <cmath>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <limits>

#include "engine/graphics/Painter.h"
#include "engine/graphics/TiledPicture.h"

namespace tansy {
namespace {

constexpr Color Red(1, 0, 0), Green(0, 1, 0), Blue(0, 0, 1);

// The arguments are the images of the two axes and of the origin. Since y points up, positive
// angles turn counterclockwise: after a quarter turn, the x axis points to (0, 1).
Affine Turned(float angle, Vec2 middle) {
  return {{std::cos(angle), std::sin(angle)}, {-std::sin(angle), std::cos(angle)}, middle};
}

class PainterTest : public testing::Test {
 protected:
  PainterTest() { Begin(); }
  void Begin() { painter.Begin(40, 20, Color::Black); }

  uint32_t PixelAt(int x, int y) const {
    // The painter stores the top row first, but y points up here, so rows are mirrored: in a frame
    // of height 20, y = 0 is row 19.
    return painter.Pixels()[static_cast<size_t>((painter.Height() - 1 - y) * painter.Width() + x)];
  }
  /// Returns the colour of a pixel as "#rrggbb"; y points up.
  std::string At(int x, int y) const {
    // Room for "#", six digits and the closing zero. The mask below removes alpha, which would
    // need two more digits.
    char text[8];
    std::snprintf(text, sizeof text, "#%06x", PixelAt(x, y) & 0xFFFFFF);
    return text;
  }
  /// Returns the sum of all blue values in the frame. A pixel with full blue counts as 1.
  double Light() const {
    double sum = 0;
    // Blue is the lowest byte of a pixel. For an opaque blue shape on black, the sum is therefore
    // its area in pixels, with soft edges counted in part.
    for (const uint32_t pixel : painter.Pixels()) sum += pixel & 255;
    return sum / 255;
  }
  /// Returns the mean blue value, 0 to 255, in a square of 8 by 8 pixels.
  double BlueAround(int left, int low) const {
    double sum = 0;
    for (int y = low; y < low + 8; ++y)
      for (int x = left; x < left + 8; ++x) sum += PixelAt(x, y) & 255;
    return sum / 64;
  }
  /// Returns a texture that is red on the left and blue on the right.
  static std::shared_ptr<Texture> Halves() {
    // Each half is 2 by 2 pixels, so {0, 0, 2, 2} selects the red one and {2, 0, 2, 2} the blue
    // one.
    auto texture = std::make_shared<Texture>(4, 2, Pixel{255, 0, 0, 255});
    for (int y = 0; y < 2; ++y)
      for (int x = 2; x < 4; ++x) texture->Set(x, y, {0, 0, 255, 255});
    return texture;
  }
  static BoxStyle Plain(Color color) { return {.top = color, .bottom = color}; }

  Painter painter;
};

TEST_F(PainterTest, BoxesFollowPlaceTintAndBlend) {
  painter.Box({0, 0, 10, 5}, Plain(Red));
  // Doubles all sizes and moves the origin to (20, 10). The next box covers x from 20 to 30 and y
  // from 10 to 20.
  painter.SetPlacement({{2, 0}, {0, 2}, {20, 10}});
  painter.SetTint({1, 1, 1, 0.5f});
  painter.Box({0, 0, 5, 5}, Plain(Green));
  painter.SetBlend(Blend::Add);
  painter.SetTint(Color::White);
  // The placement still holds, so this box covers the pixels 0 and 1 in both directions. `Add`
  // puts its colour on top of the red one: red stays at its limit of 255, and green becomes 0.4 *
  // 255 = 102, or 66 in hexadecimal.
  painter.Box({-10, -5, 1, 1}, Plain({0.2f, 0.4f, 0}));
  EXPECT_TRUE(painter.Finish());
  EXPECT_EQ(At(9, 4), "#ff0000");
  EXPECT_EQ(At(10, 4), "#000000");
  EXPECT_EQ(At(9, 5), "#000000");
  EXPECT_EQ(At(29, 19), "#008000");
  EXPECT_EQ(At(1, 1), "#ff6600");
  EXPECT_EQ(painter.Capture()->Get(0, 0), (Pixel{255, 102, 0, 255}));
}

TEST_F(PainterTest, SoftEdgesKeepTheAreaOfAShape) {
  const auto blue = std::make_shared<Texture>(8, 8, Pixel{0, 0, 255, 255});
  // Two of the sizes are thinner than a pixel, where a shape could easily vanish or become too
  // strong.
  const Vec2 sizes[] = {{10, 8}, {7.3f, 4.6f}, {16, 0.5f}, {0.4f, 12}};
  for (const Vec2 size : sizes)
    for (const float angle : {0.0f, 0.3f, 0.785f, 1.5707963f}) {
      const Area area{-size.x / 2, -size.y / 2, size.x, size.y};
      const Corner corners[] = {{{area.x, area.y}, {}},
                                {{area.Right(), area.y}, {}},
                                {{area.Right(), area.Top()}, {}},
                                {{area.x, area.Top()}, {}}};
      const std::function<void()> ways[] = {[&] { painter.Box(area, Plain(Blue)); },
                                            [&] {
                                              painter.Picture(blue, {0, 0, 8, 8}, area);
                                            },
                                            [&] {
                                              painter.SetTint(Blue);
                                              painter.Shape(nullptr, corners);
                                            }};
      for (const auto& draw : ways) {
        Begin();
        // The middle lies off the pixel grid, so edges run through pixels even without rotation.
        painter.SetPlacement(Turned(angle, {20.2f, 10.1f}));
        draw();
        painter.Finish();
        // The light must equal the area: 7.3 x 4.6 should give 33.58. The tolerance grows with the
        // length of the edges, here 11.9 * 0.07 = 0.83.
        EXPECT_NEAR(Light(), size.x * size.y, (size.x + size.y) * 0.07)
            << size.x << " x " << size.y << " turned by " << angle;
      }
    }
}

TEST_F(PainterTest, RoundCornersScaleWithTheBox) {
  BoxStyle round = Plain(Blue);
  // With this radius, the square of 16 by 16 is a circle. The placement stretches it to an ellipse
  // with half axes of 16 and 8, whose area is about 402.
  round.radius = 8;
  painter.SetPlacement({{2, 0}, {0, 1}, {20, 10}});
  painter.Box({-8, -8, 16, 16}, round);
  painter.Finish();
  EXPECT_NEAR(Light(), 3.14159 * 16 * 8, 3) << "The corners were not stretched together with the box.";

  // Only the two upper corners of the square are round.
  Begin();
  round.lowerRadius = 0;
  painter.SetPlacement(Affine::Shift({20, 10}));
  painter.Box({-8, -8, 16, 16}, round);
  painter.Finish();
  // A round corner loses 64 - 16 * pi, or about 13.7 pixels. Two of them leave about 228.5 of the
  // 256. The next two pixels are the lower left and upper left corner.
  EXPECT_NEAR(Light(), 256 - 64 * (2 - 3.14159 / 2), 2);
  EXPECT_EQ(At(12, 2), "#0000ff");
  EXPECT_EQ(At(12, 17), "#000000");

  // A box that is scaled to a fiftieth of its height is still opaque in its middle.
  for (const float radius : {0.0f, 8.0f}) {
    Begin();
    round.radius = round.lowerRadius = radius;
    // The 800 units become 16 pixels, and the corner radius of 8 units is only 0.16 pixels in this
    // direction.
    painter.SetPlacement({{1, 0}, {0, 0.02f}, {20, 10}});
    painter.Box({-20, -400, 40, 800}, round);
    painter.Finish();
    EXPECT_EQ(At(20, 10), "#0000ff") << radius;
  }
}

TEST_F(PainterTest, OutwardsGradientFadesFromTheMiddle) {
  painter.Box({0, 0, 40, 20}, {.top = Blue, .bottom = Color(0, 0, 1, 0), .gradient = Gradient::Outwards});
  painter.Finish();
  EXPECT_GT(PixelAt(20, 10) & 255, 250u);
  // With `Outwards`, `top` is the colour of the middle and `bottom` that of the edges. Distance is
  // relative to the size of the box, so halfway is 10 pixels to the side but only 5 up or down.
  for (const auto& [x, y] : {std::pair(10, 10), std::pair(30, 10), std::pair(20, 5), std::pair(20, 14)})
    EXPECT_NEAR(PixelAt(x, y) & 255, 128, 20) << "The gradient has the wrong colour halfway to an edge.";
  for (const auto& [x, y] : {std::pair(0, 10), std::pair(20, 0), std::pair(2, 2)})
    EXPECT_LT(PixelAt(x, y) & 255, 6u);
}

TEST_F(PainterTest, AdjacentPicturesLeaveNoSeam) {
  const auto blue = std::make_shared<Texture>(8, 8, Pixel{0, 0, 255, 255});
  for (const float angle : {0.0f, 0.4f}) {
    Begin();
    painter.SetPlacement(Turned(angle, {20, 10}));
    painter.SetTint({1, 1, 1, 0.5f});
    // The edges of these pictures run through pixels. If two neighbours, each covering half of a
    // pixel, were blended one after the other at half opacity, they would give 0.25 + 0.75 * 0.25
    // = 0.44 instead of 0.5, and a seam would show.
    for (int y = -4; y < 4; ++y)
      for (int x = -8; x < 8; ++x) painter.Picture(blue, {0, 0, 8, 8}, {x * 3.3f, y * 4.7f, 3.3f, 4.7f});
    painter.Finish();
    for (int y = 2; y < 18; ++y)
      for (int x = 5; x < 35; ++x) ASSERT_EQ(At(x, y), "#000080") << x << ", " << y << " turned by " << angle;
  }
}

TEST_F(PainterTest, PicturesKeepTheirColours) {
  // If only a part of a texture is drawn, the pixels around this part never show, whether it is drawn larger
  // or smaller than it is.
  painter.Picture(Halves(), {0, 0, 2, 2}, {0, 0, 20, 10});
  painter.Picture(Halves(), {2, 0, 2, 2}, {20, 0, 1, 10});
  // If a fine pattern is drawn smaller than it is, its colours are averaged. Transparent pixels add no
  // colour.
  auto checks = std::make_shared<Texture>(64, 64);
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 64; ++x)
      checks->Set(x, y, (x + y) % 2 ? Pixel{255, 255, 255, 255} : Pixel{0, 0, 255, 0});
  painter.Picture(checks, {0, 0, 64, 64}, {22.4f, 0.3f, 17, 15});
  // A picture that is drawn at its own size isn't resampled.
  painter.Picture(checks, {0, 0, 16, 4}, {0, 12, 16, 4});
  painter.Finish();
  for (int x = 0; x < 20; ++x) EXPECT_EQ(At(x, 5), "#ff0000") << x;
  EXPECT_EQ(At(20, 5), "#0000ff");
  // The average of white and clear over black is about 128. Red and blue are equal only if the
  // hidden blue was left out.
  for (int x = 25; x < 37; ++x) {
    EXPECT_NEAR(PixelAt(x, 7) & 255, 128, 3) << x;
    EXPECT_EQ(PixelAt(x, 7) & 255, PixelAt(x, 7) >> 16 & 255) << x;
  }
  // In the lowest row of the pattern, pixels with an odd x are white, and the transparent ones
  // leave the black background.
  for (int x = 0; x < 16; ++x) EXPECT_EQ(At(x, 12), x % 2 ? "#ffffff" : "#000000") << x;
}

TEST_F(PainterTest, GradientsAndShadowsHaveNoBands) {
  // The blue value rises only by 5 over 100 rows. Dithering has to make this rise even, without visible
  // steps.
  painter.Begin(64, 100, Color::Black);
  painter.Box({0, 0, 64, 100}, {.top = {0, 0, 105 / 255.0f}, .bottom = {0, 0, 100 / 255.0f}});
  painter.Finish();
  // The middle of the square is 4 rows above `y`, and each row adds 0.05. At y = 16, a mean of 100
  // + 20 * 0.05 = 101 is expected.
  for (int y = 0; y < 92; ++y) EXPECT_NEAR(BlueAround(24, y), 100 + (y + 4) * 0.05, 0.05) << y;

  painter.Begin(200, 160, Color::Black);
  painter.Box(
      {50, 60, 100, 50},
      {.top = Red, .bottom = Red, .radius = 10, .shadow = Blue, .shadowOffset = {0, -10}, .shadowBlur = 20});
  painter.Finish();
  EXPECT_EQ(At(100, 80), "#ff0000");
  // The shadow is 10 pixels below the box. At its edge, half of its colour shows, and the colour fades out
  // softly.
  EXPECT_NEAR(BlueAround(96, 46), 127, 2);
  for (int y = 14; y < 52; ++y) EXPECT_LE(BlueAround(96, y - 1), BlueAround(96, y)) << y;
  EXPECT_EQ(At(100, 19), "#000000");
}

TEST_F(PainterTest, BordersLieInsideTheBox) {
  painter.Box({5, 2, 30, 16}, {.top = Green, .bottom = Green, .radius = 6, .border = Red, .borderWidth = 3});
  painter.Finish();
  // The box starts at x = 5, so the border covers the columns 5 to 7, and 8 already shows the
  // fill. From below it covers the rows 2 to 4. The pixel at (5, 2) lies outside the round corner.
  const std::pair<Vec2, const char*> expected[] = {
      {{4, 10}, "#000000"}, {{5, 10}, "#ff0000"}, {{7, 10}, "#ff0000"}, {{8, 10}, "#00ff00"},
      {{20, 4}, "#ff0000"}, {{20, 5}, "#00ff00"}, {{5, 2}, "#000000"}};
  for (const auto& [place, color] : expected)
    EXPECT_EQ(At(static_cast<int>(place.x), static_cast<int>(place.y)), color) << place.x << ", " << place.y;
}

TEST_F(PainterTest, BoxesOutsideTheFrameCastTheirShadowsIntoIt) {
  // Draws the box into the frame, or into one that is larger by `margin` on all sides and contains all of it.
  const auto draw = [&](int margin, float angle, Vec2 at) {
    painter.Begin(40 + 2 * margin, 20 + 2 * margin, Color::Black);
    // Moving the drawing by `margin` puts the content of the small frame into the middle of the
    // large one.
    painter.SetPlacement(Turned(angle, at + Vec2(margin)) * Affine::Scale(2, 0.7f));
    painter.Box({-4, -4, 8, 8}, {.radius = 2, .shadow = Blue, .shadowOffset = {3, -2}, .shadowBlur = 20});
    painter.Finish();
  };
  // All boxes lie outside the small frame. The first one, for example, is 16 wide after scaling
  // and reaches from -40 to -24.
  for (const auto& [angle, at] : {std::pair(0.0f, Vec2(-32, 10)), std::pair(0.3f, Vec2(72, 10)),
                                  std::pair(1.5f, Vec2(20, -32)), std::pair(1.7f, Vec2(20, 52))}) {
    draw(0, angle, at);
    const double light = Light();
    draw(96, angle, at);
    double expected = 0;
    // Sum up only the part of the large frame that corresponds to the small one.
    for (int y = 0; y < 20; ++y)
      for (int x = 0; x < 40; ++x) expected += (PixelAt(96 + x, 96 + y) & 255) / 255.0;
    // Without this check, the test would pass if no shadow reached the frame in either case.
    EXPECT_GT(expected, 0.5);
    EXPECT_NEAR(light, expected, 0.1) << at.x << ", " << at.y;
  }
}

TEST_F(PainterTest, MasksAndClipsNest) {
  painter.PushClip({0, 0, 20, 20});
  // What is drawn up to `EndMask` isn't shown but defines the mask. The mask then applies to
  // everything until `PopMask`.
  painter.BeginMask(MaskSide::Inside);
  painter.Box({5, 0, 30, 20}, BoxStyle());
  painter.EndMask();
  painter.BeginMask(MaskSide::Outside);
  painter.Box({10, 0, 5, 20}, BoxStyle());
  painter.EndMask();
  painter.Box({0, 0, 40, 20}, Plain(Red));
  painter.PopMask();
  painter.PopMask();
  painter.PopClip();
  painter.Box({30, 0, 5, 20}, Plain(Green));
  painter.Finish();
  // The clip leaves x below 20, the first mask removes x below 5, and the second cuts out 10 to
  // 15. Red remains from 5 to 10 and from 15 to 20. The green box comes after all of them were
  // removed.
  const std::pair<int, const char*> expected[] = {{2, "#000000"},  {7, "#ff0000"},  {12, "#000000"},
                                                  {17, "#ff0000"}, {22, "#000000"}, {32, "#00ff00"}};
  for (const auto& [x, color] : expected) EXPECT_EQ(At(x, 10), color) << x;
}

TEST_F(PainterTest, MasksCanBeMaskedAndHalfClear) {
  // A mask can be cut by another mask. Where a mask is half transparent, half of the colour shows.
  painter.BeginMask(MaskSide::Inside);
  painter.BeginMask(MaskSide::Inside);
  painter.Box({10, 0, 20, 20}, BoxStyle());
  painter.EndMask();
  painter.Box({0, 0, 20, 20}, BoxStyle());
  painter.SetTint({1, 1, 1, 0.5f});
  painter.Box({20, 0, 20, 20}, BoxStyle());
  // This ends the inner mask while the outer one is still being drawn, so the inner one cuts only
  // the shapes of the outer mask.
  painter.PopMask();
  painter.EndMask();
  painter.SetTint(Color::White);
  painter.Picture(std::make_shared<Texture>(4, 4, Pixel{0, 0, 255, 255}), {0, 0, 4, 4}, {0, 0, 40, 20});
  painter.PopMask();
  painter.Finish();
  // The inner mask leaves x from 10 to 30. Of this, the outer mask is full up to 20 and half clear
  // beyond, which turns 255 into 128, or 80 in hexadecimal.
  const std::pair<int, const char*> expected[] = {
      {5, "#000000"}, {15, "#0000ff"}, {25, "#000080"}, {35, "#000000"}};
  for (const auto& [x, color] : expected) EXPECT_EQ(At(x, 10), color) << x;

  // A clip area that is rotated keeps its shape.
  Begin();
  painter.SetPlacement(Turned(0.785f, {20, 10}));
  painter.PushClip({-5, -5, 10, 10});
  // The clip keeps the placement that was set when it was pushed, so resetting it here affects
  // only the box.
  painter.SetPlacement({});
  painter.Box({0, 0, 40, 20}, Plain(Blue));
  painter.PopClip();
  painter.Finish();
  EXPECT_NEAR(Light(), 100, 2);
  // This point lies within the upright rectangle around the turned square, but outside of the
  // square itself.
  EXPECT_EQ(At(14, 14), "#000000");
}

TEST_F(PainterTest, UnchangedFrameIsNotPaintedAgain) {
  std::shared_ptr<Texture> texture = Halves();
  const auto draw = [&](float x, float source = 0) {
    Begin();
    painter.Picture(texture, {source, 0, 2, 2}, {x, 0, 20, 10});
    return painter.Finish();
  };
  EXPECT_TRUE(draw(0));
  EXPECT_FALSE(draw(0));
  EXPECT_TRUE(draw(1));
  EXPECT_TRUE(draw(1, 2));
  EXPECT_EQ(At(5, 5), "#0000ff");
  texture->Set(2, 0, {0, 255, 0, 255});
  // Writing pixels alone isn't noticed. The painter takes a texture as changed only after
  // `MarkChanged`.
  EXPECT_FALSE(draw(1, 2));
  texture->MarkChanged();
  EXPECT_TRUE(draw(1, 2));
  // A turning circle is only painted again if its colours show that it turns.
  const auto turn = [&](float angle, Color top) {
    Begin();
    painter.SetPlacement(Turned(angle, {20, 10}));
    painter.Box({-8, -8, 16, 16},
                {.top = top, .bottom = Green, .radius = 8, .border = Red, .borderWidth = 3});
    return painter.Finish();
  };
  for (const Color top : {Green, Blue}) {
    EXPECT_TRUE(turn(0, top));
    // If both colours are green, the turned circle looks the same and nothing is painted. With
    // blue at the top, the gradient turns visibly.
    EXPECT_EQ(turn(0.4f, top), top == Blue);
  }
  // The painter doesn't keep textures alive.
  const std::weak_ptr<Texture> kept = texture;
  texture.reset();
  EXPECT_TRUE(kept.expired());
}

TEST_F(PainterTest, OnlyChangedAreasArePaintedAgain) {
  // Draws 20 strips as a background, a circle at `x`, and over them a large box that is invisible
  // unless `cover` is given.
  const auto draw = [&](Color color, float x = 180, Color cover = Color::Clear) {
    painter.Begin(400, 400, Color::Black);
    for (int y = 0; y < 400; y += 20)
      painter.Box({0, static_cast<float>(y), 400, 20},
                  {.top = Blue, .bottom = Green, .shadow = Red, .shadowBlur = 4});
    painter.Box({x, 180, 40, 40}, {.top = color, .bottom = Red, .radius = 20});
    painter.Box({100, 100, 300, 300}, {.top = cover, .bottom = cover, .radius = 20});
    painter.Finish();
    return std::vector<uint32_t>(painter.Pixels().begin(), painter.Pixels().end());
  };
  draw(Red);
  // Only the difference to the red circle should be painted here. The small frame that follows
  // leaves nothing to reuse, so the last call paints everything anew for comparison.
  const std::vector<uint32_t> changed = draw(Green, 200);
  painter.Begin(10, 10, Color::White);
  painter.Finish();
  EXPECT_THAT(changed, testing::ContainerEq(draw(Green, 200)));

  // Only the area around a changed box is reported as changed.
  painter.TakeChanges();
  draw(Green, 210);
  PixelArea all;
  for (const PixelArea& change : painter.TakeChanges()) all = all.Unite(change);
  // The circle is 40 wide and moves from 200 to 210, so its old and new place together reach from
  // 200 to 250.
  EXPECT_TRUE(all.Contains({200, 180, 250, 220}));
  EXPECT_LT(all.Width() * all.Height(), 200 * 100);
  EXPECT_TRUE(painter.TakeChanges().empty());

  // If a box moves behind an opaque one, nothing is reported as changed.
  draw(Green, 210, Blue);
  painter.TakeChanges();
  draw(Green, 250, Blue);
  EXPECT_TRUE(painter.TakeChanges().empty());
  // The cover starts at x = 100, so at 80 the circle sticks out on its left side, and the change
  // can be seen.
  draw(Green, 80, Blue);
  EXPECT_FALSE(painter.TakeChanges().empty());
}

TEST_F(PainterTest, MovingBoxesLeaveTheBackgroundIntact) {
  const auto draw = [](Painter& on, float step) {
    on.Begin(200, 100, Color::Black);
    for (float y = 0; y < 100; y += 10)
      on.Box({0, y, 200, 10}, {.top = Blue, .bottom = Green, .shadow = Red, .shadowBlur = 4});
    // The first box moves only in every second step, and the other two change their order in every third.
    on.Box({70 + std::floor(step / 2) * 4, 5, 20, 60}, {.top = Red, .bottom = Green, .radius = 10});
    for (const bool isFirst : {true, false}) {
      // The red box is at 140 and the blue one at 150, so they overlap. Their order decides which
      // one is on top: the blue one in steps 0, 3, 6 and so on, otherwise the red one.
      const float x = isFirst == (std::fmod(step, 3) == 0) ? 140.0f : 150.0f;
      on.Box({x, 10, 20, 20}, {.top = x < 150 ? Red : Blue, .bottom = Green});
    }
    // This box appears only after step 2, and stops moving after step 6.
    if (step > 2) on.Box({std::min(step, 6.0f) * 9, 40, 30, 30}, {.top = Red, .bottom = Blue, .radius = 15});
    on.BeginMask(MaskSide::Inside);
    on.Box({20, 20, 100, 60}, Plain(Color::White));
    on.EndMask();
    on.Box({10 + step * 5, 30, 60, 60}, {.top = Green, .bottom = Red, .radius = 9});
    on.PopMask();
    on.Finish();
    return std::vector<uint32_t>(on.Pixels().begin(), on.Pixels().end());
  };
  for (int step = 0; step < 24; ++step) {
    Painter fresh;
    // The painter of the fixture continues from the previous step and can reuse parts of it,
    // whereas the fresh one has to paint everything. Each step must look the same on both.
    EXPECT_EQ(draw(painter, static_cast<float>(step)), draw(fresh, static_cast<float>(step))) << step;
  }
}

TEST_F(PainterTest, RecordedPictureLooksLikeDirectDrawing) {
  TiledPicture picture;
  Painter notes;
  const auto draw = [](Painter& to, Vec2 at) {
    // Draws the same content directly or into a recording. It goes beyond the fixed shapes with an
    // added blend and a mask, so that their order has to be kept as well.
    to.SetPlacement({{1, 0}, {0, 1}, at});
    to.Box({-150, -100, 300, 200},
           {.top = Red, .bottom = Green, .radius = 30, .shadow = Blue, .shadowBlur = 9});
    to.SetBlend(Blend::Add);
    to.Box({-190, -20, 380, 40}, {.top = {0, 0, 1, 0.4f}, .bottom = Blue, .radius = 20});
    to.SetBlend(Blend::Normal);
    to.BeginMask(MaskSide::Outside);
    to.Box({20, 20, 30, 30}, {.radius = 15});
    to.EndMask();
    to.Picture(Halves(), {0, 0, 4, 2}, {0, 0, 70, 70});
    to.PopMask();
  };
  const auto paint = [&](const std::function<void()>& show) {
    painter.Begin(400, 300, {0.2f, 0.4f, 0.6f});
    show();
    painter.Finish();
    return std::vector<uint32_t>(painter.Pixels().begin(), painter.Pixels().end());
  };
  const auto note = [&](const Area& seen) {
    // `seen` is the part of the picture that will be visible, in the picture's own coordinates.
    // `notes` only records and never paints a frame of its own.
    notes.BeginPicture(seen);
    draw(notes, {0.25f, 0.5f});
    notes.FinishPicture(picture);
  };
  // At first, only a small part of the picture is painted. The rest must be painted when it comes into view.
  note({-60, -60, 20, 20});
  for (const Vec2 at : {Vec2(200, 150), Vec2(37, 266)}) {
    const std::vector<uint32_t> direct = paint([&] { draw(painter, at + Vec2(0.25f, 0.5f)); });
    // This is the frame as seen from the picture. If the origin of the picture is at (200, 150),
    // the frame starts at (-200, -150). The second position brings other parts of it into view.
    note({-at.x, -at.y, 400, 300});
    const std::vector<uint32_t> shown = paint([&] {
      painter.SetPlacement(Affine::Shift(at));
      painter.Picture(picture);
    });
    int most = 0;
    // Finds the largest difference in any colour channel. The shifts 0, 8 and 16 select blue,
    // green and red; alpha is left out.
    for (size_t i = 0; i < shown.size(); ++i)
      for (int shift = 0; shift < 24; shift += 8)
        most = std::max(most, std::abs(static_cast<int>(direct[i] >> shift & 255) -
                                       static_cast<int>(shown[i] >> shift & 255)));
    EXPECT_LE(most, 3) << at.x;
  }
  // A picture that is recorded with `BeginPicture` consists of tiles. No gaps may be visible between them,
  // even if the picture is rotated.
  notes.BeginPicture({-400, -400, 800, 800});
  // The box is large enough to fill the whole frame at any angle, so each pixel that isn't pure
  // blue would be a gap.
  notes.Box({-400, -400, 800, 800}, Plain(Blue));
  notes.FinishPicture(picture);
  const std::vector<uint32_t> turned = paint([&] {
    painter.SetPlacement(Turned(0.3f, {200.3f, 150.6f}));
    painter.Picture(picture);
  });
  EXPECT_THAT(turned, testing::Each(0xFF0000FF));
}

TEST_F(PainterTest, SurvivesInvalidNumbersAndUnbalancedCalls) {
  const float none = std::numeric_limits<float>::quiet_NaN(),
              endless = std::numeric_limits<float>::infinity();
  // Nothing was pushed or begun yet, so these calls have no counterpart and must do no harm.
  painter.PopClip();
  painter.PopMask();
  painter.EndMask();
  // Each round leaves two clips and a mask open, so that later rounds draw inside an ever deeper
  // stack, and `Finish` finds it unbalanced.
  for (const float value : {none, endless, -endless, 1e30f, 9e5f, 0.0f, -3.0f}) {
    painter.SetPlacement({{value, 0}, {0, 1}, {0, value}});
    painter.Box({0, 0, 10, 10}, {.radius = value, .shadow = Red, .shadowBlur = value});
    painter.SetTint({value, value, value, value});
    painter.SetPlacement({{1, value}, {value, 1}, {5, 5}});
    painter.Picture(Halves(), {0, 0, 4, 2}, {0, 0, 10, 10});
    painter.PushClip({0, 0, 10, 10});
    painter.SetPlacement({});
    painter.SetTint(Color::White);
    painter.Box({value, 0, value, 10}, {.borderWidth = value, .gloss = value});
    painter.Box({0, 0, 10, 10}, {.top = {value, 0, 0, value},
                                 .border = Red,
                                 .borderWidth = value,
                                 .shadow = Red,
                                 .shadowOffset = {value, value},
                                 .gloss = 1});
    painter.Picture(Halves(), {value, 0, 4, value}, {0, 0, 10, value});
    painter.Picture(Halves(), {0, 0, 4, 2}, {0, 0, value, 10});
    painter.PushClip({value, value, 10, 10});
    painter.BeginMask(MaskSide::Inside);
  }
  // These masks are completed but not popped, so a hundred more pile up.
  for (int i = 0; i < 100; ++i) {
    painter.BeginMask(MaskSide::Outside);
    painter.EndMask();
    painter.Box({0, 0, 10, 10}, BoxStyle());
  }
  painter.Picture(nullptr, {0, 0, 1, 1}, {0, 0, 1, 1});
  painter.Shape(nullptr, {});
  EXPECT_TRUE(painter.Finish());
  // Nothing was drawn since the last call, so there is nothing to paint.
  EXPECT_FALSE(painter.Finish());
  painter.Begin(-5, 1 << 30, Color::Black);
  EXPECT_TRUE(painter.Finish());
  // The negative width was raised to 1.
  EXPECT_EQ(painter.Width(), 1);
}

}  // namespace
}  // namespace tansy

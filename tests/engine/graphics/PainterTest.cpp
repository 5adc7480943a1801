#include "engine/graphics/Painter.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

namespace tansy {
namespace {

constexpr Color Red(1, 0, 0), Green(0, 1, 0), Blue(0, 0, 1);

class PainterTest : public testing::Test {
 protected:
  PainterTest() { painter.Begin(40, 20, Color::Black); }
  /// The colour at a pixel, y up, as "#rrggbb".
  std::string At(int x, int y) {
    char text[8];
    const uint32_t pixel = painter.Pixels()[static_cast<size_t>((painter.Height() - 1 - y) * painter.Width() + x)];
    std::snprintf(text, sizeof text, "#%06x", pixel & 0xFFFFFF);
    return text;
  }
  static std::shared_ptr<Texture> Halves() {
    auto texture = std::make_shared<Texture>(4, 2, Pixel{255, 0, 0, 255});
    for (int y = 0; y < 2; ++y)
      for (int x = 2; x < 4; ++x) texture->Set(x, y, {0, 0, 255, 255});
    return texture;
  }
  double Light() const {
    double sum = 0;
    for (const uint32_t pixel : painter.Pixels()) sum += pixel & 255;
    return sum / 255;
  }
  static BoxStyle Plain(Color color) { return {.top = color, .bottom = color}; }

  Painter painter;
};

TEST_F(PainterTest, DrawsWhereItWasPlaced) {
  painter.Box({0, 0, 10, 5}, Plain(Red));
  painter.Place({{2, 0}, {0, 2}, {20, 10}});
  painter.Tint({1, 1, 1, 0.5f});
  painter.Box({0, 0, 5, 5}, Plain(Green));
  EXPECT_TRUE(painter.Finish());
  EXPECT_EQ(At(0, 0), "#ff0000");
  EXPECT_EQ(At(9, 4), "#ff0000");
  EXPECT_EQ(At(10, 4), "#000000");
  EXPECT_EQ(At(9, 5), "#000000");
  EXPECT_EQ(At(29, 19), "#008000");
  EXPECT_EQ(painter.Capture()->Get(0, 0), (Pixel{255, 0, 0, 255}));
}

TEST_F(PainterTest, TurnedEdgesAreSoftAndKeepTheArea) {
  for (const float turn : {0.0f, 0.3f, 0.785f}) {
    painter.Begin(40, 20, Color::Black);
    painter.Place({{std::cos(turn), std::sin(turn)}, {-std::sin(turn), std::cos(turn)}, {20, 10}});
    painter.Box({-5, -4, 10, 8}, Plain(Blue));
    painter.Finish();
    EXPECT_NEAR(Light(), 80, 2) << turn;
    painter.Begin(40, 20, Color::Black);
    painter.Place({{std::cos(turn), std::sin(turn)}, {-std::sin(turn), std::cos(turn)}, {20, 10}});
    painter.Tint(Blue);
    const Corner corners[] = {{{-5, -4}, {}}, {{5, -4}, {}}, {{5, 4}, {}}, {{-5, 4}, {}}};
    painter.Shape(nullptr, corners);
    painter.Finish();
    EXPECT_NEAR(Light(), 80, 2) << turn;
  }
}

TEST_F(PainterTest, PicturesKeepTheirSides) {
  painter.Picture(Halves(), {0, 0, 4, 2}, {0, 0, 20, 10});
  painter.Picture(Halves(), {2, 0, 2, 2}, {20, 0, 10, 10});
  // Neighbours leave no gap, whatever fraction of a pixel they begin at.
  painter.Picture(Halves(), {0, 0, 2, 2}, {0, 10, 10.3f, 10});
  painter.Picture(Halves(), {0, 0, 2, 2}, {10.3f, 10, 10, 10});
  painter.Finish();
  EXPECT_EQ(At(2, 5), "#ff0000");
  EXPECT_EQ(At(17, 5), "#0000ff");
  EXPECT_EQ(At(25, 5), "#0000ff");
  for (int x = 2; x < 18; ++x) EXPECT_EQ(At(x, 15).substr(0, 3), "#ff") << x;
}

TEST_F(PainterTest, MasksAndClipsNest) {
  painter.PushClip({0, 0, 20, 20});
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
  const std::pair<int, const char*> expected[] = {{2, "#000000"}, {7, "#ff0000"}, {12, "#000000"}, {17, "#ff0000"}, {22, "#000000"}, {32, "#00ff00"}};
  for (const auto& [x, color] : expected) EXPECT_EQ(At(x, 10), color) << x;
}

TEST_F(PainterTest, TheSameFrameIsPaintedOnce) {
  const std::shared_ptr<Texture> texture = Halves();
  const auto draw = [&](float x) {
    painter.Begin(40, 20, Color::Black);
    painter.Picture(texture, {0, 0, 4, 2}, {x, 0, 20, 10});
    return painter.Finish();
  };
  EXPECT_TRUE(draw(0));
  EXPECT_FALSE(draw(0));
  EXPECT_TRUE(draw(1));
  texture->Set(0, 0, {0, 255, 0, 255});
  EXPECT_FALSE(draw(1));
  texture->Upload();
  EXPECT_TRUE(draw(1));
  EXPECT_EQ(texture.use_count(), 1);
}

TEST_F(PainterTest, NothingThatIsDrawnBreaksIt) {
  const float none = std::numeric_limits<float>::quiet_NaN(), endless = std::numeric_limits<float>::infinity();
  painter.PopClip();
  painter.PopMask();
  painter.EndMask();
  for (const float value : {none, endless, -endless, 1e30f, 0.0f}) {
    painter.Place({{value, 0}, {0, 1}, {0, value}});
    painter.Box({0, 0, 10, 10}, {.radius = value, .shadow = Red, .shadowBlur = value});
    painter.Place({});
    painter.Box({value, 0, value, 10}, {.borderWidth = value});
    painter.Picture(Halves(), {value, 0, 4, value}, {0, 0, 10, value});
    painter.PushClip({value, value, 10, 10});
    painter.BeginMask(MaskSide::Inside);
  }
  painter.Picture(nullptr, {0, 0, 1, 1}, {0, 0, 1, 1});
  painter.Shape(nullptr, {});
  EXPECT_TRUE(painter.Finish());
}

TEST(TextureTest, ReadsWhatItWrites) {
  Texture texture(3, 2);
  texture.Set(0, 0, {10, 20, 30, 40});
  texture.Set(2, 1, {1, 2, 3, 255});
  texture.Set(99, 0, {1, 1, 1, 1});
  const std::shared_ptr<Texture> read = Texture::Decode(texture.EncodePng());
  ASSERT_TRUE(read);
  EXPECT_EQ(read->Get(0, 0), (Pixel{10, 20, 30, 40}));
  EXPECT_EQ(read->Get(99, 99), (Pixel{1, 2, 3, 255}));
  EXPECT_FALSE(Texture::Decode("no picture"));
  std::string huge = texture.EncodePng();
  huge[16] = 0x7F;
  EXPECT_FALSE(Texture::Decode(huge));
}

}  // namespace
}  // namespace tansy

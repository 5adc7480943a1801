/*
 * Checks the functions behind the `Ease` values and the keyed `Curve`. The ease tests get each
 * function from `Easing::Of` and call it directly, without running any frames: one test goes
 * through the members of the enum, the other compares two sampled points per ease with known
 * values. The curve test evaluates keys that are given out of order, then reads a curve from JSON.
 */
#include <gtest/gtest.h>

#include "engine/tween/Curve.h"
#include "engine/tween/Ease.h"

namespace tansy {
namespace {

TEST(EaseTest, EveryEaseRunsFromExactly0To1) {
  for (const EnumMember& ease : EnumMembers<Ease>()) {
    const Easing::Function function = Easing::Of(static_cast<Ease>(ease.value));
    EXPECT_EQ(function(0), 0) << ease.name;
    EXPECT_EQ(function(1), 1) << ease.name;
    // Each ease is still near 0 right after its start, and near 1 right before its end. Otherwise, animations
    // would jump.
    EXPECT_NEAR(function(0.0005f), 0, 0.04f) << ease.name;
    // The tolerance has to leave room for `Ease::InCirc`, which is steepest at its end: 1 - sqrt(1
    // - 0.9995²) is about 0.968, so 0.03 would already be too strict.
    EXPECT_NEAR(function(0.9995f), 1, 0.04f) << ease.name;
  }
}

TEST(EaseTest, EachEaseHasItsCurve) {
  const struct {
    Ease ease;
    float quarter, threeQuarters;
  } cases[] = {
      {Ease::Default, 0.4375f, 0.9375f},       {Ease::Linear, 0.25f, 0.75f},
      {Ease::InSine, 0.07612f, 0.61732f},      {Ease::OutSine, 0.38268f, 0.92388f},
      {Ease::InOutSine, 0.14645f, 0.85355f},   {Ease::InQuad, 0.0625f, 0.5625f},
      {Ease::InOutQuad, 0.125f, 0.875f},       {Ease::OutCubic, 0.57813f, 0.98438f},
      {Ease::InOutQuart, 0.03125f, 0.96875f},  {Ease::InQuint, 0.00098f, 0.2373f},
      {Ease::InExpo, 0.00452f, 0.17578f},      {Ease::OutExpo, 0.82322f, 0.99448f},
      {Ease::InCirc, 0.03175f, 0.33856f},      {Ease::InBack, -0.06414f, 0.18259f},
      {Ease::OutBack, 0.81741f, 1.06414f},     {Ease::InOutBack, -0.09968f, 1.09968f},
      {Ease::OutElastic, 0.91161f, 1.00552f},  {Ease::OutBounce, 0.47266f, 0.97266f},
      {Ease::InOutBounce, 0.11719f, 0.88281f},
  };
  for (const auto& one : cases) {
    EXPECT_NEAR(Easing::Of(one.ease)(0.25f), one.quarter, 0.00002f) << EnumText(one.ease);
    EXPECT_NEAR(Easing::Of(one.ease)(0.75f), one.threeQuarters, 0.00002f) << EnumText(one.ease);
  }
  // A cast can produce a value that is no member of the enum. `Easing::Of` must then fall back to
  // the default ease.
  EXPECT_EQ(Easing::Of(static_cast<Ease>(-5))(0.5f), Easing::Of(Ease::Default)(0.5f));
}

TEST(EaseTest, CurveRunsSmoothlyThroughItsKeys) {
  // The curve sorts its keys by time, but the two keys at 3 keep their given order. They make a
  // jump: the value is 4 just before 3, and 0 from 3 on.
  const Curve curve({{1, 4}, {0, 1}, {3, 4}, {3, 0}, {4, 2}});
  EXPECT_EQ(curve.Length(), 4);
  const float values[][2] = {{-1, 1}, {0, 1}, {1, 4}, {2, 4}, {2.999f, 4}, {3, 0}, {4, 2}, {9, 2}};
  for (const auto& [time, value] : values) EXPECT_NEAR(curve.Evaluate(time), value, 0.001f) << time;
  for (float time = 0; time < 1; time += 0.01f)
    EXPECT_LE(curve.Evaluate(time), curve.Evaluate(time + 0.01f) + 1e-5f);
  EXPECT_EQ(Curve().Evaluate(1), 0);
  EXPECT_EQ(Curve().Length(), 0);

  Curve read;
  ReadContext context;
  ValueTraits<Curve>::Read(read, Json::Parse("[[1, 4], [0, 1]]"), context);
  EXPECT_EQ(read.Keys(), (std::vector<Vec2>{{0, 1}, {1, 4}}));
}

}  // namespace
}  // namespace tansy

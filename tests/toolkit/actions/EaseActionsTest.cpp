/*
 * Checks easing curves, the spline and interpolation helpers, and the random numbers that actions
 * use. Most curves are read directly through `Eased`, without running anything; one test runs
 * eased actions on an object to see the eased time arrive at the inner action. The random tests
 * separate three concerns: the limits of a draw, independence from the game's own generator, and a
 * fixed sequence for a given seed.
 */
#include <set>

#include "base/Errors.h"
#include "base/Random.h"
#include "toolkit/actions/ActionsTest.h"
#include "toolkit/actions/EaseActions.h"
#include "toolkit/actions/IntervalActions.h"
#include "toolkit/actions/PymMath.h"
#include "toolkit/actions/PymRandom.h"

namespace tansy::Tamsinkit::Actions {
namespace {

// The cast isn't checked, so `action` must be an ease. The reverse of an ease must be one too,
// since the callers pass `Reverse()` here.
float Eased(const FiniteAction& action, float time) {
  return static_cast<const CustomActionEase&>(*action).Ease(time);
}

// Checks three related eases from three numbers, because reversing swaps them: the reverse of `In`
// follows `Out` and the other way round, while `InOut` is its own reverse. For "quad" at 0.25 this
// gives 0.25² = 0.0625, 1 - 0.75² = 0.4375 and 2 · 0.25² = 0.125.
template <class In, class Out, class InOut>
struct Family {
  const char* name;
  /// The values that the eases `In`, `Out` and `InOut` have reached after a quarter of their time.
  float in, out, inOut;

  void Check() const {
    SCOPED_TRACE(name);
    const FiniteAction wait = Make<PymDelayTime>(1.0f);
    const struct {
      FiniteAction action;
      float there, back;
    } cases[] = {{Make<In>(wait), in, out}, {Make<Out>(wait), out, in}, {Make<InOut>(wait), inOut, inOut}};
    for (const auto& [action, there, back] : cases) {
      EXPECT_NEAR(Eased(action, 0.25f), there, 0.00001f);
      EXPECT_NEAR(Eased(action->Reverse(), 0.25f), back, 0.00001f);
      // The ends get a wider tolerance than the curve because the exponential eases miss them
      // slightly. `ExpoIn` ends at 0.999, and in float that is a little more than 0.001 away from
      // 1, hence the 0.0011 below.
      EXPECT_NEAR(Eased(action, 0), 0, 0.001f);
      EXPECT_NEAR(Eased(action, 1), 1, 0.0011f);
    }
  }
};

}  // namespace

TEST(EaseActionsTest, EachEaseHasItsCurveAndItsReverse) {
  Family<PymEaseSineIn, PymEaseSineOut, PymEaseSineInOut>{"sine", 0.07612f, 0.38268f, 0.14645f}.Check();
  Family<PymEaseQuadIn, PymEaseQuadOut, PymEaseQuadInOut>{"quad", 0.0625f, 0.4375f, 0.125f}.Check();
  Family<PymEaseCubicIn, PymEaseCubicOut, PymEaseCubicInOut>{"cubic", 0.015625f, 0.578125f, 0.0625f}.Check();
  Family<PymEaseQuartIn, PymEaseQuartOut, PymEaseQuartInOut>{"quart", 0.00391f, 0.68359f, 0.03125f}.Check();
  Family<PymEaseQuintIn, PymEaseQuintOut, PymEaseQuintInOut>{"quint", 0.00098f, 0.7627f, 0.015625f}.Check();
  Family<PymEaseExponentialIn, PymEaseExponentialOut, PymEaseExponentialInOut>{"expo", 0.00452f, 0.82322f,
                                                                               0.015625f}
      .Check();
  Family<PymEaseCircIn, PymEaseCircOut, PymEaseCircInOut>{"circ", 0.03175f, 0.66144f, 0.06699f}.Check();
  Family<PymEaseBackIn, PymEaseBackOut, PymEaseBackInOut>{"back", -0.06414f, 0.81741f, -0.09968f}.Check();
  Family<PymEaseBounceIn, PymEaseBounceOut, PymEaseBounceInOut>{"bounce", 0.02734f, 0.47266f, 0.11719f}
      .Check();
  Family<PymEaseElasticIn, PymEaseElasticOut, PymEaseElasticInOut>{"elastic", -0.00552f, 0.91161f, -0.00781f}
      .Check();
  // Some eases don't begin exactly at 0 or end exactly at 1.
  EXPECT_EQ(PymEaseMath::ExpoIn(1), 0.999f);
  EXPECT_EQ(PymEaseMath::ExpoInOut(0), 0.00048828125f);
  EXPECT_EQ(PymEaseMath::ExpoInOut(1), 0.99951171875f);
}

TEST(EaseActionsTest, EasesWithARateFollowIt) {
  const FiniteAction wait = Make<PymDelayTime>(1.0f);
  // Reversing `PymEaseIn` or `PymEaseOut` inverts the exponent: with rate 2, 0.25² = 0.0625 going
  // there and the square root of 0.25, 0.5, coming back. `PymEaseInOut` is symmetric, and
  // `PymEaseRateAction` gives the `ExpoOut` curve both ways.
  const struct {
    FiniteAction action;
    float there, back;
  } cases[] = {
      {Make<PymEaseIn>(wait, 1.0f), 0.25f, 0.25f},
      {Make<PymEaseIn>(wait, 2.0f), 0.0625f, 0.5f},
      {Make<PymEaseOut>(wait, 2.0f), 0.5f, 0.0625f},
      {Make<PymEaseInOut>(wait, 2.0f), 0.125f, 0.125f},
      {Make<PymEaseRateAction>(wait, 7.0f), PymEaseMath::ExpoOut(0.25f), PymEaseMath::ExpoOut(0.25f)},
  };
  for (const auto& [action, there, back] : cases) {
    EXPECT_FLOAT_EQ(Eased(action, 0.25f), there);
    EXPECT_FLOAT_EQ(Eased(action->Reverse(), 0.25f), back);
  }
}

TEST_F(ActionsTest, EaseDrivesItsActionByTheEasedTime) {
  CustomActionExtension::RunAction(object,
                                   Make<PymEaseExponentialIn>(Make<PymMoveBy>(0.5f, Vec3(1000, 0, 0))));
  // The function holds the time at 0 until half. After 0.25 of 0.75 seconds the time is 0.33, so 0
  // is told; after 0.5 it is 0.67 and passes through. The reverse reads the same curve from its
  // end: at 0.33 it tells the value for 0.67, and at 0.67 the value for 0.33, which is 0.
  const FiniteAction steps =
      Make<PymEaseCustom>(Told("a", 0.75f), [](float time) { return time < 0.5f ? 0 : time; });
  CustomActionExtension::RunActions(object, {steps, steps->Reverse()});
  EXPECT_EQ(Frames(7), "a0 | a0 | a0.67 | a1 a! a1 | a0.67 | a0 | a0 a! |");
  // The move ends at 0.999 of its 1000 because `ExpoIn` never quite reaches 1.
  EXPECT_FLOAT_EQ(object->GetNode().LocalPosition().x, 999);
}

TEST(PymMathTest, ClampLerpAndSplinesGiveTheirValues) {
  // Limits in the wrong order aren't swapped: 5 lies below the first limit, so that limit is
  // returned. The integer `Lerp` below turns -2.5 into -2, not -3.
  EXPECT_EQ(PymMathHelper::Clamp(5, 10, 0), 10);
  EXPECT_EQ(PymMathHelper::Lerp(0, -5, 0.5f), -2);
  EXPECT_FLOAT_EQ(PymSplineMath::QuadBezier(0, 4, 0, 0.5f), 2);
  EXPECT_FLOAT_EQ(PymSplineMath::CubicBezier(0, 4, 4, 0, 0.5f), 3);
  const Vec3 points[] = {{0, 0, 0}, {1, 1, 0}, {2, 1, 0}, {3, 0, 0}};
  const auto at = [&](float tension, float time) {
    return PymSplineMath::ZellCardinalSplineAt(points[0], points[1], points[2], points[3], tension, time);
  };
  EXPECT_TRUE(Near(at(0, 0), points[1]) && Near(at(0, 1), points[2]));
  EXPECT_TRUE(Near(at(0, 0.5f), {1.5f, 1.125f, 0}));
  // A tension of 7 acts like 1, where the tangents vanish and the middle of the two inner points
  // remains. Used as it is, it would pull y down to 0.25.
  EXPECT_TRUE(Near(at(7, 0.5f), {1.5f, 1, 0}));
}

TEST(PymRandomTest, DrawsStayInTheirRange) {
  // The upper limit belongs to the range of `GetRandomInt` but not to that of `Next`, so 3 must
  // turn up and 6 must not. With 200 rounds, missing one of the five numbers is practically
  // impossible.
  std::set<int> drawn;
  for (int i = 0; i < 200; ++i) {
    drawn.insert(PymRandom::GetRandomInt(1, 3));
    drawn.insert(PymRandom::Next(4, 6));
  }
  EXPECT_EQ(drawn, (std::set{1, 2, 3, 4, 5}));
}

TEST(PymRandomTest, SeedingDoesntAffectTheGamesDraws) {
  const auto drawn = [] {
    PymRandom::Randomize(5);
    return std::array{PymRandom::Next(), PymRandom::GetRandomInt(-3, 1000), PymRandom::Next(7)};
  };
  Random::Seed(5);
  const int expected = Random::Int(0, 1'000'000);
  // Seeds the game's generator again so that it would repeat `expected`. If the draws in between
  // touched it, the next number would differ.
  Random::Seed(5);
  const auto first = drawn();
  EXPECT_EQ(Random::Int(0, 1'000'000), expected);
  EXPECT_EQ(drawn(), first);
}

TEST(PymRandomTest, OneSeedGivesTheSameNumbersEverywhere) {
  PymFastRandom random(0);
  EXPECT_EQ(random.NextUInt(), 273327012u);
  random.Reinitialise(12345);
  for (const uint32_t expected : {298506853u, 2668439084u, 3057708565u})
    EXPECT_EQ(random.NextUInt(), expected);

  random.Reinitialise(12345);
  std::array<uint8_t, 6> bytes{};
  random.NextBytes(bytes);
  // The bytes come from the numbers above, lowest byte first: 298506853 is 0x11CADA65 and gives 65
  // DA CA 11. The last two are the low bytes of the second number.
  EXPECT_EQ(bytes, (std::array<uint8_t, 6>{0x65, 0xDA, 0xCA, 0x11, 0x2C, 0x26}));

  random.Reinitialise(12345);
  uint32_t bits = 0;
  // One drawn number serves 32 calls, from its highest bit down, and a clear bit yields true.
  // Negating each result therefore rebuilds the number.
  for (int i = 0; i < 32; ++i) bits = bits << 1 | !random.NextBool();
  EXPECT_EQ(bits, 298506853u);

  for (int i = 0; i < 200; ++i) {
    // The wide range spans 4,000,000,000 values, more than an int can hold, so the span must not
    // be computed as an int.
    const int wide = random.Next(-2'000'000'000, 2'000'000'000), narrow = random.Next(-2, 3);
    EXPECT_TRUE(wide >= -2'000'000'000 && wide < 2'000'000'000 && narrow >= -2 && narrow < 3);
  }
  try {
    random.Next(-1);
    ADD_FAILURE() << "A negative limit must cause an error.";
  } catch (const RangeError& error) {
    EXPECT_EQ(error.Message(), "upperBound must be >=0");
  }
}

}  // namespace tansy::Tamsinkit::Actions

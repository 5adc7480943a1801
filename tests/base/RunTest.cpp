/*
 * Tests the state that lives as long as one run of the game, the random draws, the errors and the
 * log. Run states come into being on first use and end together in `RunStates::EndRun`, so tests
 * call it to leave nothing behind for the next one. The random tests start from a fixed seed,
 * which keeps their statistical checks repeatable.
 */
#include <array>
#include <gtest/gtest.h>
#include <set>

#include "base/Errors.h"
#include "base/Log.h"
#include "base/Random.h"
#include "base/RunState.h"

namespace tansy {

// Defined outside the unnamed namespace, because a backtrace only shows the names of functions with external
// linkage.
[[gnu::noinline]] void RaiseForErrorsTest() { throw ArgumentError("wrong"); }

namespace {

// A plain global and not a run state, because the destructors below append to it while the run
// states are being destroyed.
std::string Ended;

template <char Name>
struct Noted {
  ~Noted() { Ended += Name; }
  int value = 0;
};

RunState<Noted<'a'>> First;
RunState<Noted<'b'>> Second;

struct NeedsFirst {
  // Reads another run state during its own destruction. This works only while `First` still
  // exists, which the reverse order of destruction ensures.
  ~NeedsFirst() { Ended += std::to_string(First->value); }
};
RunState<NeedsFirst> Third;

TEST(RunStateTest, StatesAreDestroyedNewestFirstWhenTheRunEnds) {
  // Ends whatever earlier tests have left, then clears the text, since those destructors may have
  // written to it.
  RunStates::EndRun();
  Ended.clear();
  // First use creates a state, so these three lines fix the order First, Second, Third. Destroyed
  // in reverse, they write "7", "b" and "a".
  First->value = 7;
  ++Second->value;
  *Third;
  RunStates::EndRun();
  EXPECT_EQ(Ended, "7ba");
  EXPECT_FALSE(First.Exists());
  // This access creates a new state with the default value 0, which is why the run is ended once
  // more below.
  EXPECT_EQ(First->value, 0);
  RunStates::EndRun();
}

class RandomTest : public ::testing::Test {
 protected:
  RandomTest() { Random::Seed(5); }
  ~RandomTest() override { RunStates::EndRun(); }
};

TEST_F(RandomTest, SameSeedRepeatsTheDraws) {
  const auto draw = [] {
    // The elements of a braced list are evaluated from left to right, so the order of the draws is
    // fixed. As arguments of a function call they could be drawn in any order.
    std::vector<double> drawn{static_cast<double>(Random::Int(1, 1000)), Random::Unit(), Random::Real(-1, 1),
                              Random::InUnitCircle().x};
    std::vector<int> list{1, 2, 3, 4, 5, 6, 7, 8};
    Random::Shuffle(list);
    drawn.insert(drawn.end(), list.begin(), list.end());
    return drawn;
  };
  const auto first = draw();
  const auto second = draw();
  Random::Seed(5);
  EXPECT_EQ(draw(), first);
  EXPECT_NE(first, second);
}

TEST_F(RandomTest, IntAndShuffleAreUniform) {
  std::array<int, 6> sides{};
  // The bounds are given in reverse and both belong to the range: -2 to 3 are six numbers, and
  // adding 2 turns them into the indexes 0 to 5.
  for (int i = 0; i < 60'000; ++i) ++sides[static_cast<size_t>(Random::Int(3, -2) + 2)];
  // Each of the six numbers should be drawn about 10,000 times. The tolerance of 460 is five standard
  // deviations.
  for (const int count : sides) EXPECT_NEAR(count, 10'000, 460);

  std::array<int, 6> orders{};
  for (int i = 0; i < 60'000; ++i) {
    std::array<int, 3> list{0, 1, 2};
    Random::Shuffle(list);
    // Gives each of the six orders its own index. For example, {1, 2, 0} gives 1 * 2 + 1 = 3.
    ++orders[static_cast<size_t>(list[0] * 2 + (list[1] > list[2]))];
  }
  for (const int count : orders) EXPECT_NEAR(count, 10'000, 460);
}

TEST_F(RandomTest, DrawsStayWithinTheirBounds) {
  constexpr int32_t Least = std::numeric_limits<int32_t>::min(), Most = std::numeric_limits<int32_t>::max();
  bool isBelow = false, isAbove = false;
  for (int i = 0; i < 1000; ++i) {
    // The range holds 2^32 numbers, a count that doesn't fit into 32 bits. Draws from both outer
    // quarters show that the range hasn't collapsed.
    const int32_t any = Random::Int(Least, Most);
    isBelow |= any < Least / 2;
    isAbove |= any > Most / 2;
    EXPECT_LT(Random::Unit(), 1);
    EXPECT_LT(Random::Index(3), 3);
    const Vec3 point = Random::InUnitSphere();
    EXPECT_LE(point.x * point.x + point.y * point.y + point.z * point.z, 1);
  }
  EXPECT_TRUE(isBelow && isAbove);
  EXPECT_EQ(Random::Index(1), 0);
  EXPECT_EQ(Random::Long(4, 4), 4);
  EXPECT_THROW(Random::Index(0), RangeError);
}

TEST(ErrorsTest, StackTextNamesTheThrowingFunction) {
  try {
    RaiseForErrorsTest();
    FAIL();
  } catch (const Error& error) {
    EXPECT_EQ(error.Message(), "wrong");
    // The full signature up to the line break is searched for, so a mangled name would not pass.
    EXPECT_NE(error.StackText().find("tansy::RaiseForErrorsTest()\n"), std::string::npos)
        << error.StackText();
  }
}

TEST(LogTest, WritesToTheListenerOrElseToStandardError) {
  std::vector<std::string> heard;
  // Puts the level's number before the text, so "2d" is the error "d". The previous listener is
  // kept and put back at the end of the test.
  const Log::Listener before = Log::SetListener([&](LogLevel level, std::string_view text) {
    heard.push_back(std::to_string(static_cast<int>(level)) + std::string(text));
  });
  Log::Info("a");
  Log::Enabled = false;
  Log::Info("b");
  Log::Warning("c");
  // Errors are heard even while the log is disabled, unlike the information and the warning before
  // it.
  Log::Error("d");
  Log::Enabled = true;
  Log::SetListener(nullptr);
  EXPECT_EQ(heard, (std::vector<std::string>{"0a", "2d"}));

  testing::internal::CaptureStderr();
  // The percent sign must come out unchanged, so the text may not be used as a printf pattern.
  Log::Info("100 % \u00e9");
  Log::Warning("e");
  Log::Error("f");
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "100 % \u00e9\n[warning] e\n[error] f\n");
  Log::SetListener(before);
}

}  // namespace
}  // namespace tansy

#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>
#include <numeric>
#include <vector>

#include "engine/core/FramePace.h"

namespace tansy {

namespace {

/// A simulated screen, and the minimum and maximum time in milliseconds for which it may show a frame.
struct TestScreen {
  const char* name;
  /// The refresh rate in Hz. 0 means that the screen shows each frame as soon as it is drawn.
  double refreshRate;
  /// The refresh rate that the system reports, in Hz; 0 if unknown.
  int namedRate;
  double shortest, longest;
};

/// Plays 600 frames and returns how many milliseconds each one stayed on the screen. Drawing a frame takes at
/// most `busySeconds`; only the frame with the index `slowFrame` takes 40 ms. If `leavesOutEachSecond` is
/// true, every other frame is skipped.
std::vector<double> Play(const TestScreen& screen, double busySeconds, int slowFrame = -1,
                         bool leavesOutEachSecond = false) {
  double time = 100;
  // As on a real machine, sleeps and screen refreshes are late by up to 0.1 ms.
  int calls = 0;
  const auto late = [&calls] { return 0.0001 * (calls++ * 7 % 11) / 11; };
  FramePace pace({[&time] { return time; }, [&](double until) { time = std::max(time, until + late()); }});
  std::vector<double> stays;
  double last = 0, played = 0;
  for (int frame = 0; frame < 600; ++frame) {
    played += pace.Next(60, screen.namedRate);
    time += frame == slowFrame ? 0.040 : busySeconds * (1 + frame % 3) / 3;
    pace.Wait();
    if (screen.refreshRate > 0) time = std::ceil(time * screen.refreshRate) / screen.refreshRate + late();
    if (frame > 2) stays.push_back((time - last) * 1000);
    last = time;
    if (leavesOutEachSecond) time += std::max(0.0, pace.UntilNext(60));
  }
  EXPECT_NEAR(played, last - 100, 0.02) << "The game's time runs faster or slower than real time.";
  return stays;
}

}  // namespace

TEST(FramePaceTest, ShowsSixtyFramesASecondOnAnyScreen) {
  for (const TestScreen& screen :
       {TestScreen{"60 Hz", 60, 60, 16.5, 16.9},
        TestScreen{"a little slower than it says", 59.94, 60, 16.5, 16.9},
        TestScreen{"a little quicker", 60.05, 60, 16.5, 16.9}, TestScreen{"120 Hz", 119.88, 120, 16.5, 16.9},
        // Frames last 16.7 ms on average, but this screen can only show each of them for two or three of its
        // refreshes, since 144 isn't a multiple of 60.
        TestScreen{"144 Hz", 143.98, 144, 13.7, 21.0}, TestScreen{"without waiting", 0, 0, 16.5, 16.9},
        TestScreen{"a driver that does not wait", 0, 60, 16.5, 16.9}}) {
    for (const double busySeconds : {0.0005, 0.012}) {
      const std::vector<double> stays = Play(screen, busySeconds);
      const double average =
          std::accumulate(stays.begin(), stays.end(), 0.0) / static_cast<double>(stays.size());
      EXPECT_NEAR(average, 1000.0 / 60, 0.03) << screen.name;
      const auto [shortest, longest] = std::minmax_element(stays.begin(), stays.end());
      EXPECT_GT(*shortest, screen.shortest)
          << screen.name << ": a frame was shown too briefly. Seconds of work per frame: " << busySeconds;
      EXPECT_LT(*longest, screen.longest)
          << screen.name << ": a frame was shown too long. Seconds of work per frame: " << busySeconds;
    }
  }
}

TEST(FramePaceTest, SkippingEverySecondFrameShowsThirtyASecond) {
  for (const TestScreen& screen :
       {TestScreen{"60 Hz", 60, 60, 33, 34}, TestScreen{"144 Hz", 144, 144, 27, 42},
        TestScreen{"without waiting", 0, 0, 33, 34},
        TestScreen{"a driver that does not wait", 0, 60, 29, 37}}) {
    const std::vector<double> stays = Play(screen, 0.005, -1, true);
    EXPECT_GT(*std::min_element(stays.begin(), stays.end()), screen.shortest) << screen.name;
    EXPECT_LT(*std::max_element(stays.begin(), stays.end()), screen.longest) << screen.name;
  }
}

TEST(FramePaceTest, StepsAreEvenWithoutAScreenToWaitFor) {
  // The seconds that it takes to draw a frame and to copy it to the window, and those between two frames.
  struct Case {
    double draw, copy, step;
  };
  for (const Case& one : {Case{0.022, 0, 0.022},
                          {0.006, 0.005, 1.0 / 60},
                          {0.015, 0.005, 0.020},
                          {0.002, 0.012, 1.0 / 60},
                          {0.010, 0.012, 0.022}}) {
    double time = 100;
    FramePace pace({[&time] { return time; }, [&time](double until) { time = std::max(time, until); }});
    for (int frame = 0; frame < 20; ++frame) {
      const double seconds = pace.Next(60, 0);
      if (frame > 2) {
        EXPECT_NEAR(seconds, one.step, 0.0001) << one.draw << " " << one.copy;
      }
      time += one.draw;
      pace.Wait();
      time += one.copy;
    }
  }
}

TEST(FramePaceTest, SlowFrameDoesntShortenTheNextOnes) {
  for (const TestScreen& screen :
       {TestScreen{"60 Hz", 60, 60, 16.5, 50}, TestScreen{"144 Hz", 144, 144, 13.7, 50},
        TestScreen{"without waiting", 0, 0, 16.5, 50}}) {
    const std::vector<double> stays = Play(screen, 0.002, 300);
    EXPECT_GT(*std::min_element(stays.begin(), stays.end()), screen.shortest) << screen.name;
  }
}

}  // namespace tansy

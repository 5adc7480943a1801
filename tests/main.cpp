#include <gtest/gtest.h>

/// The address checks keep less of what was freed than they would: what still fits into the
/// processor's caches takes half the time, and thousands of games are started here.
extern "C" const char* __asan_default_options() { return "quarantine_size_mb=64"; }

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}

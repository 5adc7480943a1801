#include <gtest/gtest.h>

/// Limits the amount of freed memory that AddressSanitizer keeps. The tests start thousands of games, and
/// take half the time if that memory fits into the processor's caches.
extern "C" const char* __asan_default_options() { return "quarantine_size_mb=64"; }

/// SDL 3, which newer systems use behind SDL 2, keeps a little memory when the program ends.
extern "C" const char* __lsan_default_suppressions() { return "leak:libSDL3"; }

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}

#include "engine/core/ReadyMemory.h"

#include <cstdlib>
#include <malloc.h>

#include "base/Background.h"
#include "engine/core/Engine.h"

namespace tansy {

namespace {

/// More than any panel needs when it opens for the first time.
constexpr int Size = 32 << 20;
constexpr int Page = 4096;
constexpr double MillisecondsBetween = 2000;

/// What lies free already isn't taken from the system again.
void Touch() {
  Background::Run([] {
    auto* const memory = static_cast<char*>(std::malloc(Size));
    if (!memory) return;
    for (int i = 0; i < Size; i += Page) static_cast<volatile char&>(memory[i]) = 0;
    std::free(memory);
  });
  After(MillisecondsBetween, &Touch);
}

}  // namespace

void ReadyMemory::Keep() {
  // What is freed stays with the program, and every thread may take it.
  mallopt(M_ARENA_MAX, 1);
  mallopt(M_MMAP_THRESHOLD, Size + Page);
  mallopt(M_TRIM_THRESHOLD, 4 * Size);
  After(MillisecondsBetween, &Touch);
}

}  // namespace tansy

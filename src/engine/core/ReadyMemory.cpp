#include "engine/core/ReadyMemory.h"

#include <cstdlib>
#include <malloc.h>

#include "base/Background.h"
#include "engine/core/Engine.h"

namespace tansy {

namespace {

/// The bytes to keep ready: more than any panel needs when it opens for the first time.
constexpr int Size = 32 << 20;
constexpr int Page = 4096;
constexpr double MillisecondsBetween = 2000;

/// Maps `Size` bytes by writing to each page, then frees them for the game. Repeats every
/// two seconds; memory that is still free is used again, so that the program does not grow.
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
  // Freed memory stays with the program, in a single arena that all threads share.
  mallopt(M_ARENA_MAX, 1);
  mallopt(M_MMAP_THRESHOLD, Size + Page);
  mallopt(M_TRIM_THRESHOLD, 4 * Size);
  After(MillisecondsBetween, &Touch);
}

}  // namespace tansy

#include "engine/core/ReadyMemory.h"

#include <cstdlib>
#include <malloc.h>

#include "base/Background.h"
#include "engine/core/Engine.h"

namespace tansy {

namespace {

/// The number of bytes to keep ready: more than any panel needs when it opens for the first time.
constexpr int Size = 32 << 20;
constexpr int Page = 4096;
constexpr double MillisecondsBetween = 2000;

/// Allocates `Size` bytes, writes to each page so that the system maps it, and frees the bytes for the game
/// to use. Repeats this every two seconds. If the game has not used the bytes since, the same ones are
/// allocated again, so the program does not grow.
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
  // Make all threads allocate from the same heap, which `malloc` calls an arena. Otherwise, the game's thread
  // could not use the memory that the background thread frees. Also keep freed memory in the program, up to a
  // limit, instead of returning it to the system.
  mallopt(M_ARENA_MAX, 1);
  mallopt(M_MMAP_THRESHOLD, Size + Page);
  mallopt(M_TRIM_THRESHOLD, 4 * Size);
  After(MillisecondsBetween, &Touch);
}

}  // namespace tansy

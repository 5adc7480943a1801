#pragma once

#include <benchmark/benchmark.h>

namespace tansy {

/// When all benchmarks have run, the program prints how many times as long the
/// first one of these took as the second.
struct Comparison {
  Comparison(const char* measured, const char* bare);
};
#define COMPARE(Measured, Bare) static const ::tansy::Comparison Measured##To##Bare(#Measured, #Bare)

}  // namespace tansy

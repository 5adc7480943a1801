#pragma once

#include <benchmark/benchmark.h>

namespace tansy {

/// Registers a comparison of two benchmarks. At its end, the program prints how many times slower `measured`
/// was than `bare`.
struct Comparison {
  Comparison(const char* measured, const char* bare);
};
#define COMPARE(Measured, Bare) static const ::tansy::Comparison Measured##To##Bare(#Measured, #Bare)

}  // namespace tansy

#pragma once

#include <benchmark/benchmark.h>

namespace tansy {

/// Registers a comparison: after all benchmarks, the program prints how many
/// times as long `measured` took as `bare`.
struct Comparison {
  Comparison(const char* measured, const char* bare);
};
#define COMPARE(Measured, Bare) static const ::tansy::Comparison Measured##To##Bare(#Measured, #Bare)

}  // namespace tansy

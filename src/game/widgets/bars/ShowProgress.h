#pragma once

#include <cstdint>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"

namespace tansy {

/// How much of the whole is done, from 0 to 1. Of nothing it is 0.
float ShareOf(int32_t done, int32_t whole);

/// A bar with its numbers: "3/5".
void ShowProgress(const Ref<Slider>& bar, const Ref<Text>& numbers, int32_t done, int32_t whole);

}  // namespace tansy

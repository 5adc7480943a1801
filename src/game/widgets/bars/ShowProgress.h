#pragma once

#include <cstdint>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"

namespace tansy {

/// Returns `done` as a fraction of `whole`; 0 if `whole` is 0.
float ShareOf(int32_t done, int32_t whole);

/// Shows the progress `done` of `whole` on a bar, and as a text such as "3/5".
void ShowProgress(const Ref<Slider>& bar, const Ref<Text>& numbers, int32_t done, int32_t whole);

}  // namespace tansy

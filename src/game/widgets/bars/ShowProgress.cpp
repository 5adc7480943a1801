/*
 * Shows a progress as a fraction on a slider and as a pair of numbers, without clamping either
 * here.
 */
#include "game/widgets/bars/ShowProgress.h"

#include "base/Format.h"

namespace tansy {

float ShareOf(int32_t done, int32_t whole) {
  // The casts come before the division, since 3 / 5 in integers would be 0 instead of 0.6. A
  // negative `whole` also gives 0.
  return whole > 0 ? static_cast<float>(done) / static_cast<float>(whole) : 0;
}

void ShowProgress(const Ref<Slider>& bar, const Ref<Text>& numbers, int32_t done, int32_t whole) {
  bar->SetValue(ShareOf(done, whole));
  numbers->SetText(Format("{0:n0}/{1:n0}", done, whole));
}

}  // namespace tansy

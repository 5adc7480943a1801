/*
 * Runs ICU's bidirectional algorithm on UTF-16 and carries the levels back to the bytes of the
 * UTF-8 text, so that text and levels share their indexes. Text without right-to-left letters
 * skips ICU and gives an empty result.
 */
#include "engine/text/Direction.h"

#include <memory>
#include <unicode/ubidi.h>
#include <unicode/uchar.h>

#include "base/Utf.h"

namespace tansy {

namespace {

struct BidiCloser {
  void operator()(UBiDi* bidi) const { ubidi_close(bidi); }
};

bool ReadsOnlyRight(std::string_view text) {
  for (size_t i = 0; i < text.size();) {
    // Letters that are read from right to left begin with the byte 0xD6 or a larger one in UTF-8, so smaller
    // bytes need no further check.
    if (static_cast<unsigned char>(text[i]) < 0xD6) {
      ++i;
      continue;
    }
    const UCharDirection direction = u_charDirection(static_cast<UChar32>(NextCharacter(text, i)));
    if (direction == U_RIGHT_TO_LEFT || direction == U_RIGHT_TO_LEFT_ARABIC) return false;
  }
  return true;
}

}  // namespace

std::vector<uint8_t> DirectionLevels(std::string_view text) {
  if (ReadsOnlyRight(text)) return {};
  const std::u16string units = Utf16Units(text);
  const std::unique_ptr<UBiDi, BidiCloser> bidi(ubidi_open());
  UErrorCode error = U_ZERO_ERROR;
  // ICU keeps a pointer to the text, not a copy, so `units` has to outlive `bidi` and is declared
  // before it.
  ubidi_setPara(bidi.get(), units.data(), static_cast<int32_t>(units.size()), UBIDI_DEFAULT_LTR, nullptr,
                &error);
  const UBiDiLevel* unit = ubidi_getLevels(bidi.get(), &error);
  // ICU functions do nothing once `error` holds a failure, so one check covers both calls.
  if (U_FAILURE(error)) return {};
  std::vector<uint8_t> levels;
  levels.reserve(text.size());
  for (size_t i = 0; i < text.size();) {
    const bool isPair = NextCharacter(text, i) > 0xFFFF;
    // Fills all bytes of the character with the level of its first unit: four bytes beyond 0xFFFF
    // get four equal levels, and `unit` moves by two.
    levels.resize(i, *unit);
    unit += isPair ? 2 : 1;
  }
  return levels;
}

std::vector<int32_t> VisualOrder(const std::vector<uint8_t>& levels) {
  std::vector<int32_t> order(levels.size());
  ubidi_reorderVisual(levels.data(), static_cast<int32_t>(levels.size()), order.data());
  return order;
}

}  // namespace tansy

/*
 * Paints, masks, tints, resamples and sharpens rows of pixels, in whole numbers except for the
 * float sums of AddShare. Nothing is kept between calls: rows, masks and sums belong to the
 * caller, and the row written by one loop can be the source of a later one. LayOver relies on
 * colours that are no greater than their alpha, so ChangeTone and Sharpen cut their results to it.
 * LayShining takes sources that break this rule, and shares the capped sum in Add with AddLight.
 */
#include "engine/graphics/PixelLoops.h"

// Compiles each loop twice: for processors with AVX2, which handle twice as many pixels in one step, and for
// all others. The choice is made when the program starts, which is too early for the thread sanitizer.
#if defined(__x86_64__) && defined(__GNUC__) && !defined(__clang__) && !defined(__SANITIZE_THREAD__)
#define FOR_EACH_PROCESSOR __attribute__((target_clones("avx2", "default")))
#else
#define FOR_EACH_PROCESSOR
#endif

namespace tansy::pixels {

// Over adds whole words, so a source channel above its alpha could carry into the next channel.
// Such sources need LayShining.
FOR_EACH_PROCESSOR void LayOver(Word* __restrict row, const Word* __restrict source, int count) {
  for (int i = 0; i < count; ++i) row[i] = Over(row[i], source[i]);
}

namespace {

/// Adds the channels of `more` to those of `row`. Sums above 255 become 255.
void Add(Word* __restrict row, const Word* __restrict more, int count) {
  auto* const bytes = reinterpret_cast<uint8_t*>(row);
  const auto* const light = reinterpret_cast<const uint8_t*>(more);
  for (int i = 0; i < count * 4; ++i) {
    // Capping the addend at the room left keeps the sum within a byte: 200 + 100 has room for 55
    // and gives 255 instead of wrapping to 44.
    const auto room = static_cast<uint8_t>(255 - bytes[i]);
    bytes[i] = static_cast<uint8_t>(bytes[i] + std::min(light[i], room));
  }
}

}  // namespace

FOR_EACH_PROCESSOR void LayShining(Word* __restrict row, const Word* __restrict source, int count) {
  // Fades the row first, then adds with a cap. A source pixel with alpha 0 and blue 50 keeps the
  // row at the full share of 256 and still adds its blue.
  for (int i = 0; i < count; ++i) row[i] = Scale(row[i], 256 - ToShare(source[i] >> 24));
  Add(row, source, count);
}

void AddLight(Word* __restrict row, const Word* __restrict source, int count) {
  // The buffer holds LongestPiece pixels, so a larger `count` would write past its end.
  std::array<Word, LongestPiece> light;
  for (int i = 0; i < count; ++i) light[static_cast<size_t>(i)] = source[i] & 0xFFFFFF;
  Add(row, light.data(), count);
}

FOR_EACH_PROCESSOR void AddCover(uint8_t* __restrict mask, const Word* __restrict source, int count) {
  for (int i = 0; i < count; ++i) {
    const Word rest = 256 - ToShare(source[i] >> 24);
    // Covers add up without exceeding 255: a mask of 128 under an alpha of 128 keeps 64 and
    // becomes 192.
    mask[i] = static_cast<uint8_t>((source[i] >> 24) + ((mask[i] * rest + 128) >> 8));
  }
}

FOR_EACH_PROCESSOR void ApplyMask(Word* __restrict row, const Word* __restrict source,
                                  const uint8_t* __restrict mask, int count) {
  for (int i = 0; i < count; ++i) row[i] = Scale(source[i], ToShare(mask[i]));
}

FOR_EACH_PROCESSOR void Tint(Word* __restrict row, const Word* __restrict source, Word tint, int count) {
  const Word b = ToShare(tint & 255), g = ToShare(tint >> 8 & 255), r = ToShare(tint >> 16 & 255),
             a = ToShare(tint >> 24);
  for (int i = 0; i < count; ++i) {
    const Word s = source[i];
    // Each product is at most 255 * 256 + 128, which fits in 16 bits. Green is already in its
    // place after the multiplication, so it is only masked.
    row[i] = ((s & 255) * b + 128) >> 8 | (((s >> 8 & 255) * g + 128) & 0xFF00) |
             (((s >> 16 & 255) * r + 128) >> 8 << 16) | (((s >> 24) * a + 128) >> 8 << 24);
  }
}

FOR_EACH_PROCESSOR void ChangeTone(Word* __restrict row, const Word* __restrict source, ToneShares shares,
                                   int count) {
  for (int i = 0; i < count; ++i) {
    const auto b = static_cast<int32_t>(source[i] & 255), g = static_cast<int32_t>(source[i] >> 8 & 255),
               r = static_cast<int32_t>(source[i] >> 16 & 255), a = static_cast<int32_t>(source[i] >> 24);
    // The weights add up to 256, so pure red gives a grey of 76. The 128 rounds the shift in
    // `mixed`.
    const int32_t grey = ((77 * r + 151 * g + 28 * b) >> 8) * shares.grey + 128;
    const auto mixed = [&](int32_t part) {
      // With a saturation above 1, `shares.grey` is negative, so results can fall below 0 or rise
      // above the alpha.
      return static_cast<Word>(std::min(std::max((grey + part * shares.color) >> 8, 0), a));
    };
    row[i] = mixed(b) | mixed(g) << 8 | mixed(r) << 16 | static_cast<Word>(a) << 24;
  }
}

FOR_EACH_PROCESSOR void MixRows(Word* __restrict row, const Word* __restrict low, const Word* __restrict high,
                                Word shareOfHigh, int count) {
  for (int i = 0; i < count; ++i) row[i] = Between(low[i], high[i], shareOfHigh);
}

FOR_EACH_PROCESSOR void Stretch(Word* __restrict row, const Word* __restrict texels, int at, int step,
                                int count) {
  for (int i = 0; i < count; ++i) {
    const int position = at + step * i;
    // `texel[1]` is read even if the fraction is 0, so one more texel must follow the last
    // position. Position 0x18000 is 1.5 and mixes texels 1 and 2 with a share of 128.
    const Word* const texel = texels + (position >> 16);
    row[i] = Between(texel[0], texel[1], static_cast<Word>(position >> 8 & 255));
  }
}

FOR_EACH_PROCESSOR void DrawRotated(Word* __restrict row, const Word* __restrict texels, int width,
                                    TexelLine line, int count) {
  for (int i = 0; i < count; ++i) {
    const int u = line.column + line.columnStep * i, v = line.row + line.rowStep * i;
    // With a width of 100, column 2.5 and row 3.25 give `low` 302 and `high` 402, with shares 128
    // and 64.
    const int low = (v >> 16) * width + (u >> 16), high = low + width;
    const Word shareU = static_cast<Word>(u >> 8 & 255), shareV = static_cast<Word>(v >> 8 & 255);
    row[i] = Between(Between(texels[low], texels[low + 1], shareU),
                     Between(texels[high], texels[high + 1], shareU), shareV);
  }
}

FOR_EACH_PROCESSOR void AddShare(float* __restrict sums, const Word* __restrict source, float share,
                                 int count) {
  const auto* const bytes = reinterpret_cast<const uint8_t*>(source);
  // Adds to what `sums` already holds, so the caller has to set its start values and can gather
  // several rows.
  for (int i = 0; i < count * 4; ++i) sums[i] += share * bytes[i];
}

FOR_EACH_PROCESSOR void Sharpen(Word* __restrict row, const Word* __restrict source,
                                const std::array<const Word*, 4>& neighbours, int count) {
  // The difference between the darkest and the brightest neighbour tells whether there is an edge: up to
  // Faint there is none, and from Strong on the pixel is sharpened fully.
  constexpr int Faint = 24, Strong = 96, One = 256;
  const auto bytes = [](const Word* words) { return reinterpret_cast<const uint8_t*>(words); };
  const uint8_t *const own = bytes(source), *const a = bytes(neighbours[0]), *const b = bytes(neighbours[1]),
                       *const c = bytes(neighbours[2]), *const d = bytes(neighbours[3]);
  auto* const steep = reinterpret_cast<uint8_t*>(row);
  for (int i = 0; i < count * 4; ++i) {
    const int low = std::min<int>(own[i], std::min(std::min(a[i], b[i]), std::min(c[i], d[i]))),
              high = std::max<int>(own[i], std::max(std::max(a[i], b[i]), std::max(c[i], d[i])));
    // A difference of 60 gives (60 - 24) * 256 / 72 = 128, half strength.
    const int strength = std::min(std::max((high - low - Faint) * One / (Strong - Faint), 0), One);
    const int moved = own[i] + (2 * own[i] - low - high) * strength / (2 * One);
    // Staying between `low` and `high` prevents bright or dark fringes. With 100 and 160 around a
    // value of 145, half strength gives 152.
    steep[i] = static_cast<uint8_t>(std::min(std::max(moved, low), high));
  }
  // Colours are multiplied by alpha, so no channel may exceed the alpha. Limit the sharpened channels to it.
  for (int i = 0; i < count; ++i) {
    // The limit is the sharpened alpha, which the first loop has already written to `row`.
    const Word pixel = row[i], alpha = pixel >> 24;
    const auto part = [&](int shift) { return std::min(pixel >> shift & 255, alpha) << shift; };
    row[i] = alpha << 24 | part(16) | part(8) | part(0);
  }
}

}  // namespace tansy::pixels

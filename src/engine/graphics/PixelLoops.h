#pragma once

#include <array>
#include <cstdint>

#include "engine/graphics/PixelMath.h"

// The loops that handle every pixel of a frame. They are simple steps over arrays without branches, so that
// the compiler can handle several pixels in one step. The arrays of a call must not overlap.

namespace tansy::pixels {

/// The largest number of pixels that a single call may handle. Longer rows are painted in pieces.
constexpr int LongestPiece = 256;

/// A straight line across a picture, along which texels are read: its first point, and the step from one
/// pixel to the next, in texels. All are fixed-point numbers with 16 fractional bits.
struct TexelLine {
  int column, row, columnStep, rowStep;

  TexelLine From(int step) const {
    return {column + columnStep * step, row + rowStep * step, columnStep, rowStep};
  }
};

/// Draws `source` over the pixels of a row, which show through where `source` is transparent.
void LayOver(Word* row, const Word* source, int count);
/// Like LayOver, for a source in which some channels exceed the alpha of their pixel. Such pixels make the
/// colours below lighter.
void LayShining(Word* row, const Word* source, int count);
/// Adds the colours of `source` to the pixels of a row. Their alpha stays as it is.
void AddLight(Word* row, const Word* source, int count);
/// Makes a row of a mask more opaque by the alpha of `source`.
void AddCover(uint8_t* mask, const Word* source, int count);
/// Writes `source` to `row`, with each pixel multiplied by the value of the mask at its place.
void ApplyMask(Word* row, const Word* source, const uint8_t* mask, int count);
/// Multiplies each channel of `source` by the same channel of the tint.
void Tint(Word* row, const Word* source, Word tint, int count);
/// Changes the saturation and brightness: mixes each colour of `source` with the grey of the same brightness.
void ChangeTone(Word* row, const Word* source, ToneShares shares, int count);
/// Mixes two rows of texels. `shareOfHigh` goes from 0, which gives only `low`, to 256, which gives only
/// `high`.
void MixRows(Word* row, const Word* low, const Word* high, Word shareOfHigh, int count);
/// Stretches or shrinks a row of texels: reads it in even steps, and mixes each pixel from two neighbouring
/// texels. `at` is the position of the first pixel and `step` the distance to the next, in texels. Both are
/// fixed-point numbers with 16 fractional bits.
void Stretch(Word* row, const Word* texels, int at, int step, int count);
/// Draws a row of a rotated picture: reads texels along a line across the picture, and mixes each pixel from
/// four neighbouring texels. All of them have to lie inside the picture.
void DrawRotated(Word* row, const Word* texels, int width, TexelLine line, int count);
/// Multiplies the channels of `source` by `share` and adds them to `sums`, which has
/// four numbers per pixel.
void AddShare(float* sums, const Word* source, float share, int count);
/// Sharpens edges: moves each channel away from the mean of its darkest and its brightest neighbour.
void Sharpen(Word* row, const Word* source, const std::array<const Word*, 4>& neighbours, int count);

}  // namespace tansy::pixels

#pragma once

#include <array>
#include <cstdint>

#include "engine/graphics/PixelMath.h"

// The loops that handle every pixel of a frame. They are simple steps over arrays without branches, so that
// the compiler can handle several pixels in one step. The arrays of a call must not overlap.

namespace tansy::pixels {

/// The largest number of pixels that a single call may handle. Longer rows are painted in pieces.
constexpr int LongestPiece = 256;

/// A line across a picture: where it begins, and its step per pixel. The numbers are fixed-point numbers with
/// 16 fractional bits.
struct TexelLine {
  int column, row, columnStep, rowStep;

  TexelLine From(int step) const {
    return {column + columnStep * step, row + rowStep * step, columnStep, rowStep};
  }
};

/// Draws `source` over the pixels of a row.
void LayOver(Word* row, const Word* source, int count);
/// Like LayOver, for a source whose channels may exceed their alpha.
void LayShining(Word* row, const Word* source, int count);
/// Adds the colours of `source` to the pixels of a row. Their alpha stays as it is.
void AddLight(Word* row, const Word* source, int count);
/// Adds the coverage of `source` to a row of a mask.
void AddCover(uint8_t* mask, const Word* source, int count);
/// Multiplies each pixel of `source` by the mask.
void Cut(Word* row, const Word* source, const uint8_t* mask, int count);
/// Multiplies each channel by that of the tint.
void Tint(Word* row, const Word* source, Word tint, int count);
/// Mixes each colour with its own grey.
void ChangeTone(Word* row, const Word* source, ToneShares shares, int count);
/// Mixes two rows of texels. `shareOfHigh` goes from 0 to 256.
void MixRows(Word* row, const Word* low, const Word* high, Word shareOfHigh, int count);
/// Reads a row of texels in even steps, and mixes each pixel from two neighbours. `at` and `step` are
/// fixed-point numbers with 16 fractional bits.
void Stretch(Word* row, const Word* texels, int at, int step, int count);
/// Reads texels along a line across a picture, and mixes each pixel from four neighbours. All of
/// them have to lie inside the picture.
void Turn(Word* row, const Word* texels, int width, TexelLine line, int count);
/// Multiplies the channels of `source` by `share` and adds them to `sums`, which has
/// four numbers per pixel.
void AddShare(float* sums, const Word* source, float share, int count);
/// Sharpens edges: moves each channel away from the mean of its darkest and its brightest neighbour.
void Steepen(Word* row, const Word* source, const std::array<const Word*, 4>& neighbours, int count);

}  // namespace tansy::pixels

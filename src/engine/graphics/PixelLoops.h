#pragma once

#include <array>
#include <cstdint>

#include "engine/graphics/PixelMath.h"

// The loops that every pixel of a frame passes through. They are plain steps over arrays
// without branches, which the compiler turns into steps on several pixels at once. Arrays
// never overlap.

namespace tansy::pixels {

/// A row is worked on in pieces of no more pixels than this.
constexpr int LongestPiece = 256;

/// Where a line across a picture begins, and its step: columns and rows with 16 bits behind the point.
struct TexelLine {
  int column, row, columnStep, rowStep;

  TexelLine From(int step) const {
    return {column + columnStep * step, row + rowStep * step, columnStep, rowStep};
  }
};

/// Lays `source` over the pixels of a row.
void LayOver(Word* row, const Word* source, int count);
/// The same for a source whose colours may outshine their alpha.
void LayShining(Word* row, const Word* source, int count);
/// Adds the light of `source` to the pixels of a row, which cover no more than before.
void AddLight(Word* row, const Word* source, int count);
/// Adds what `source` covers to a row of a mask.
void AddCover(uint8_t* mask, const Word* source, int count);
/// Keeps as much of each pixel as the mask lets through.
void Cut(Word* row, const Word* source, const uint8_t* mask, int count);
/// Multiplies each channel by that of the tint.
void Tint(Word* row, const Word* source, Word tint, int count);
/// Mixes each colour with its own grey.
void ChangeTone(Word* row, const Word* source, ToneShares shares, int count);
/// The way from one row of texels to the next.
void MixRows(Word* row, const Word* low, const Word* high, Word shareOfHigh, int count);
/// Reads a row of texels at even steps, each value mixed from two neighbours. Positions
/// have 16 bits behind the point.
void Stretch(Word* row, const Word* texels, int at, int step, int count);
/// Reads texels along a line across a picture, each value mixed from four neighbours, which all have to lie
/// inside the picture.
void Turn(Word* row, const Word* texels, int width, TexelLine line, int count);
/// Adds a share of each channel of `source` to the sums of a row, four for each pixel.
void AddShare(float* sums, const Word* source, float share, int count);
/// Moves the pixels of edges away from the middle between their darkest and brightest neighbour.
void Steepen(Word* row, const Word* source, const std::array<const Word*, 4>& neighbours, int count);

}  // namespace tansy::pixels

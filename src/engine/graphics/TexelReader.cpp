/*
 * Finds the colours for a piece of a pixel row by mapping each pixel's middle into a texture level
 * and mixing the texels around it. `Read` uses `ReadStraight` if the piece runs rightwards along a
 * texel row, otherwise `ReadTurned`, and then applies tone and tint. The result lies in one of the
 * reader's buffers or, if nothing had to be mixed, in the level itself.
 */
#include "engine/graphics/TexelReader.h"

#include <algorithm>
#include <cmath>

namespace tansy {

namespace {

constexpr int One = 1 << 16;

/// Converts a number of texels to a fixed-point number with 16 fractional bits.
int ToFixed(float texels) { return static_cast<int>(std::lround(std::clamp(texels, -16.0f, 16.0f) * One)); }
/// Converts a position like ToFixed, but rounds it to 1/256 texel. So positions that differ from a whole
/// texel only by a rounding error become whole, and such texels are copied without mixing.
int PlaceToFixed(float texels) {
  // For example, 3.001 becomes 768 / 256, which is exactly 3. The limits keep the result within an
  // int.
  return static_cast<int>(std::lround(std::clamp(texels, -10'000.0f, 10'000.0f) * 256)) * 256;
}

}  // namespace

TexelReader::TexelReader(const PaintShape& shape, const TextureLevel* level)
    : shape_(shape),
      level_(level),
      isOpaque_(shape.tint >> 24 == 255 && (!level || level->isOpaque)),
      stepU_(ToFixed(shape.toRight.x)),
      stepV_(ToFixed(shape.toRight.y)) {
  if (!level) pixels_.fill(shape.tint);
}

const uint32_t* TexelReader::Read(int x, int y, int count) {
  if (!level_) return pixels_.data();
  // Calculate the texel at the middle of the pixel. A texel's own middle counts as its position, so subtract
  // half a texel.
  const Vec2 at = shape_.texel + shape_.toRight * (static_cast<float>(x) + 0.5f) +
                  shape_.toDown * (static_cast<float>(y) + 0.5f) - 0.5f;
  const int u = PlaceToFixed(at.x), v = PlaceToFixed(at.y);
  const uint32_t* read = pixels_.data();
  // The limit on the length ensures that `ReadStraight` needs at most `MostTexels` texels, the
  // size of its buffers. Mirrored rows, whose step is negative, are read by `ReadTurned`.
  if (stepV_ == 0 && stepU_ > 0 && stepU_ * int64_t{count} < (MostTexels - 2) * int64_t{One})
    read = ReadStraight(u, v, count);
  else
    ReadTurned({u, v, stepU_, stepV_}, count);
  if (!shape_.tone.IsPlain()) {
    pixels::ChangeTone(toned_.data(), read, shape_.tone, count);
    read = toned_.data();
  }
  if (shape_.tint == 0xFFFFFFFF) return read;
  // `high_` is free again: `ReadStraight` has already mixed its texels into `mixed_`, so `read`
  // never points to it.
  pixels::Tint(high_.data(), read, shape_.tint, count);
  return high_.data();
}

const uint32_t* TexelReader::ReadStraight(int u, int v, int count) {
  const int first = u >> 16, row = v >> 16;
  const uint32_t share = static_cast<uint32_t>(v >> 8 & 255);
  const bool isExact = stepU_ == One && (u >> 8 & 255) == 0;
  // The last pixel also needs the texel after its own. With a start at 0.5, a step of 1.5 and 4
  // pixels, the last position is 5, so texels 0 to 6 are read: 5 + 2 = 7.
  const int length = isExact ? count : ((u & (One - 1)) + stepU_ * (count - 1)) / One + 2;
  const uint32_t* texels = Texels(row, first, length, low_.data());
  if (share != 0) {
    pixels::MixRows(mixed_.data(), texels, Texels(row + 1, first, length, high_.data()), share, length);
    texels = mixed_.data();
  }
  if (isExact) return texels;
  pixels::Stretch(pixels_.data(), texels, u & (One - 1), stepU_, count);
  return pixels_.data();
}

const uint32_t* TexelReader::Texels(int row, int first, int count, uint32_t* room) const {
  const uint32_t* const texels = RowAt(row);
  if (first >= 0 && first + count <= level_->width) return texels + first;
  // `before` and `within` are the ends of the left filling and of the copied texels. With a width
  // of 4, `first` = -1 and `count` = 7, they are 1 and 5: one texel is filled in, four are copied
  // and two are filled in.
  const int last = level_->width - 1, before = std::clamp(-first, 0, count),
            within = std::clamp(last + 1 - first, before, count);
  std::fill(room, room + before, texels[0]);
  std::copy(texels + first + before, texels + first + within, room + before);
  std::fill(room + within, room + count, texels[last]);
  return room;
}

void TexelReader::ReadTurned(const pixels::TexelLine& line, int count) {
  const int lastColumn = level_->width - 1, lastRow = level_->height - 1;
  const auto isInside = [&](int i) {
    const pixels::TexelLine at = line.From(i);
    const int column = at.column >> 16, row = at.row >> 16;
    // The last column and row don't count as inside, since mixing also needs the next texel.
    return column >= 0 && column < lastColumn && row >= 0 && row < lastRow;
  };
  const auto readAtEdge = [&](int i) {
    const auto [u, v, stepU, stepV] = line.From(i);
    const uint32_t *const low = RowAt(v >> 16), *const high = RowAt((v >> 16) + 1);
    const int left = std::clamp(u >> 16, 0, lastColumn), right = std::clamp((u >> 16) + 1, 0, lastColumn);
    const uint32_t shareU = static_cast<uint32_t>(u >> 8 & 255), shareV = static_cast<uint32_t>(v >> 8 & 255);
    pixels_[static_cast<size_t>(i)] =
        pixels::Between(pixels::Between(low[left], low[right], shareU),
                        pixels::Between(high[left], high[right], shareU), shareV);
  };
  // A straight line crosses the inside of the level in one run, so it is enough to trim both ends.
  // `DrawRotated` isn't told the level's height, so it must get only pixels inside.
  int from = 0, to = count;
  while (from < to && !isInside(from)) readAtEdge(from++);
  while (from < to && !isInside(to - 1)) readAtEdge(--to);
  pixels::DrawRotated(pixels_.data() + from, level_->pixels.data(), level_->width, line.From(from),
                      to - from);
}

}  // namespace tansy

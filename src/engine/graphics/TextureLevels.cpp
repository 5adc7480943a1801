#include "engine/graphics/TextureLevels.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

#include "engine/graphics/Lanes.h"
#include "engine/graphics/PixelLoops.h"
#include "engine/graphics/Texture.h"

namespace tansy {

namespace {

using pixels::Pairs;

static_assert(std::endian::native == std::endian::little, "Alpha is the last byte of a pixel.");

constexpr int StepsPerHalving = 4;
/// Pictures with up to this number of pixels are resized by a filter that gives the best result, which takes
/// a few milliseconds at most. For larger pictures, width and height are only halved, once or several times.
constexpr int LargestFiltered = 512 * 512;
/// A level is at most twice as wide and high as its part of the texture. If the part is drawn even larger,
/// painters stretch the level, which looks smooth enough. Parts with more than LargestEnlarged pixels get no
/// enlarged levels, to save memory.
constexpr int MostEnlarged = -StepsPerHalving;
constexpr int LargestEnlarged = 256 * 256;
/// The levels of a small texture may have this many pixels in total. Those of a larger texture may have twice
/// as many pixels as the texture itself.
constexpr size_t LeastRoom = 1 << 19;

/// Returns the length that a side of `size` pixels has after it was made smaller by this number of steps.
/// Each `StepsPerHalving` steps halve it; a negative number of steps makes it longer.
int Resized(int size, int steps) {
  const float share = std::exp2(static_cast<float>(-steps) / StepsPerHalving);
  return std::max(static_cast<int>(std::lround(static_cast<float>(size) * share)), 1);
}
int Halved(int size, int steps) {
  for (; steps > 0; steps -= StepsPerHalving) size = (size + 1) / 2;
  return size;
}

// Functions that fill the pixels of a level, which is a resized copy of a texture. The width and the height
// of the level must be set before.

void Copy(const Texture& texture, TextureLevel& level) {
  const TexelArea& area = level.area;
  level.pixels.resize(level.Size());
  uint32_t* copy = level.pixels.data();
  uint32_t alphas = 255;
  for (int y = area.low; y < area.low + area.height; ++y)
    for (const Pixel *pixel = texture.Row(y) + area.left, *end = pixel + area.width; pixel != end; ++pixel) {
      const uint32_t alpha = pixel->a;
      const auto part = [alpha](uint32_t value) { return (value * alpha + 127) / 255; };
      *copy++ = alpha << 24 | part(pixel->r) << 16 | part(pixel->g) << 8 | part(pixel->b);
      alphas &= alpha;
    }
  level.isOpaque = alphas == 255;
}

/// Makes a level of half the width, half the height or both. Each pixel is the mean of
/// two or four neighbours.
void Halve(const TextureLevel& source, TextureLevel& level) {
  const int width = source.width, height = source.height;
  const bool isNarrower = level.stepsAcross > 0, isLower = level.stepsUp > 0;
  level.pixels.resize(level.Size());
  level.isOpaque = source.isOpaque;
  const int step = isNarrower ? 2 : 1;
  for (int y = 0; y < level.height; ++y) {
    const auto row = [&](int at) {
      return source.pixels.data() + std::min(at, height - 1) * static_cast<std::ptrdiff_t>(width);
    };
    const uint32_t *const low = row(isLower ? 2 * y : y), *const high = row(isLower ? 2 * y + 1 : y);
    uint32_t* const mean = level.pixels.data() + y * static_cast<std::ptrdiff_t>(level.width);
    const auto mix = [&](int x, int a, int b) {
      const uint32_t even =
          (low[a] & Pairs) + (low[b] & Pairs) + (high[a] & Pairs) + (high[b] & Pairs) + 0x00020002;
      const uint32_t odd = (low[a] >> 8 & Pairs) + (low[b] >> 8 & Pairs) + (high[a] >> 8 & Pairs) +
                           (high[b] >> 8 & Pairs) + 0x00020002;
      mean[x] = (even >> 2 & Pairs) | (odd >> 2 & Pairs) << 8;
    };
    for (int x = 0; x < width / step; ++x) mix(x, x * step, x * step + step - 1);
    if (width % step) mix(level.width - 1, width - 1, width - 1);
  }
}

/// Tells how to resize a row or column of `before` pixels to `after` pixels. The new pixel `i` is mixed from
/// `count` old pixels, beginning with number `first[i]`. `shares` contains their shares: `count` values for
/// each new pixel.
struct Mixing {
  Mixing(int before, int after) {
    const float ratio = static_cast<float>(before) / static_cast<float>(after), width = std::max(ratio, 1.0f);
    count = std::min(static_cast<int>(std::ceil(4 * width)) + 1, before);
    shares.resize(static_cast<size_t>(after) * static_cast<size_t>(count));
    for (int i = 0; i < after; ++i) {
      const float middle = (static_cast<float>(i) + 0.5f) * ratio - 0.5f;
      const int low = static_cast<int>(std::ceil(middle - 2 * width)),
                high = static_cast<int>(std::floor(middle + 2 * width));
      first.push_back(std::clamp(low, 0, before - count));
      float* const own = shares.data() + static_cast<size_t>(i) * static_cast<size_t>(count);
      float sum = 0;
      for (int from = low; from <= high; ++from) {
        const float share = Share((static_cast<float>(from) - middle) / width);
        // Pixels beyond an edge count as the pixel at the edge.
        own[std::clamp(from, first.back(), first.back() + count - 1) - first.back()] += share;
        sum += share;
      }
      for (int k = 0; k < count; ++k) own[k] /= sum;
    }
  }
  /// Returns the share that a source pixel at this distance adds to a new pixel. Uses the Catmull-Rom curve,
  /// which keeps edges crisp.
  static float Share(float distance) {
    const float t = std::abs(distance);
    if (t < 1) return (1.5f * t - 2.5f) * t * t + 1;
    return t < 2 ? ((-0.5f * t + 2.5f) * t - 4) * t + 2 : 0;
  }

  int count;
  std::vector<int> first;
  std::vector<float> shares;
};

void Resize(const TextureLevel& source, TextureLevel& level) {
  level.pixels.resize(level.Size());
  level.isOpaque = source.isOpaque;
  uint32_t* pixel = level.pixels.data();

  const Mixing across(source.width, level.width), up(source.height, level.height);
  const size_t channels = static_cast<size_t>(source.width) * 4;
  std::vector<float> row(channels);
  for (size_t y = 0; y < up.first.size(); ++y) {
    std::fill(row.begin(), row.end(), 0.0f);
    for (size_t k = 0; k < static_cast<size_t>(up.count); ++k) {
      const float share = up.shares[y * static_cast<size_t>(up.count) + k];
      const uint32_t* const line =
          source.pixels.data() + (static_cast<size_t>(up.first[y]) + k) * static_cast<size_t>(source.width);
      pixels::AddShare(row.data(), line, share, source.width);
    }
    for (size_t x = 0; x < across.first.size(); ++x) {
      const float* from = row.data() + static_cast<size_t>(across.first[x]) * 4;
      const float* const shares = across.shares.data() + x * static_cast<size_t>(across.count);
      Floats sums = All(0.5f);
      for (int k = 0; k < across.count; ++k, from += 4) {
        Floats channels;
        std::memcpy(&channels, from, sizeof channels);
        sums += shares[k] * channels;
      }
      // The filter can return values below 0 or above 255. Colours are multiplied by alpha, so no channel may
      // exceed the alpha either.
      const Ints parts = __builtin_convertvector(Within(0, sums, std::clamp(sums[3], 0.0f, 255.5f)), Ints);
      *pixel++ = static_cast<uint32_t>(parts[3] << 24 | parts[2] << 16 | parts[1] << 8 | parts[0]);
    }
  }
}

/// Sharpens the edges of an enlarged picture, which are wide and soft. Each pixel on an edge moves
/// towards the side that it is closer to. Faint shades stay as they are.
void Sharpen(TextureLevel& level) {
  constexpr int Reach = 2;
  const std::vector<uint32_t> soft = level.pixels;
  const auto width = static_cast<size_t>(level.width);
  std::vector<uint32_t> padded(width + 2 * Reach);
  for (int y = 0; y < level.height; ++y) {
    const auto row = [&](int at) {
      return soft.data() + static_cast<size_t>(std::clamp(at, 0, level.height - 1)) * width;
    };
    const uint32_t* const own = row(y);
    std::fill_n(padded.begin(), Reach, own[0]);
    std::copy_n(own, width, padded.begin() + Reach);
    std::fill_n(padded.end() - Reach, Reach, own[width - 1]);
    pixels::Sharpen(level.pixels.data() + static_cast<size_t>(y) * width, own,
                    {row(y - Reach), row(y + Reach), padded.data(), padded.data() + 2 * Reach}, level.width);
  }
}

/// Returns how many steps smaller than its texture a level has to be if the texture is drawn at this scale.
/// `StepsPerHalving` steps halve a length. Negative if the level has to be larger; 0 for a scale close to 1.
int StepsFor(float scale) {
  if (!(scale > 0)) return 0;
  const float steps = -StepsPerHalving * std::log2(scale);
  const float whole = std::floor(std::abs(steps) + 0.02f);
  return static_cast<int>(std::copysign(std::min(whole, 60.0f), steps));
}

}  // namespace

std::shared_ptr<TextureLevel> TextureLevels::For(const Texture& texture, const TexelArea& area, Vec2 scale,
                                                 LevelFit fit) {
  if (version_ != texture.Version()) levels_.clear();
  version_ = texture.Version();
  const int size = area.width * area.height, most = size <= LargestEnlarged ? MostEnlarged : 0;
  int across = std::max(StepsFor(scale.x), most), up = std::max(StepsFor(scale.y), most);
  if (size > LargestFiltered) {
    across -= across % StepsPerHalving;
    up -= up % StepsPerHalving;
  }
  if (fit == LevelFit::Near) {
    const auto isNear = [](int steps, int wanted) {
      return steps <= wanted && steps > wanted - StepsPerHalving;
    };
    const auto near = std::ranges::find_if(levels_, [&](const auto& level) {
      return level->area == area && isNear(level->stepsAcross, across) && isNear(level->stepsUp, up);
    });
    if (near != levels_.end()) return *near;
  }
  return FindOrAddLevel(texture, area, across, up);
}

std::shared_ptr<TextureLevel> TextureLevels::FindOrAddLevel(const Texture& texture, const TexelArea& area,
                                                            int stepsAcross, int stepsUp) {
  const auto known = std::find_if(levels_.begin(), levels_.end(), [&](const auto& level) {
    return level->area == area && level->stepsAcross == stepsAcross && level->stepsUp == stepsUp;
  });
  if (known != levels_.end()) {
    std::rotate(levels_.begin(), known, known + 1);
    return levels_.front();
  }
  const bool isHalved = area.width * area.height > LargestFiltered;
  const auto level = std::make_shared<TextureLevel>();
  level->area = area;
  level->stepsAcross = stepsAcross;
  level->stepsUp = stepsUp;
  level->width = isHalved ? Halved(area.width, stepsAcross) : Resized(area.width, stepsAcross);
  level->height = isHalved ? Halved(area.height, stepsUp) : Resized(area.height, stepsUp);
  levels_.insert(levels_.begin(), level);

  // If all levels together take too much memory, removes the ones that were not used for the longest time.
  size_t room =
      std::max(static_cast<size_t>(texture.Width()) * static_cast<size_t>(texture.Height()) * 2, LeastRoom);
  size_t kept = 1;
  for (; kept < levels_.size() && levels_[kept]->Size() < room; ++kept) room -= levels_[kept]->Size();
  levels_.resize(kept);
  return level;
}

void TextureLevels::MakePixels(const Texture& texture, TextureLevel& level) {
  if (!level.pixels.empty()) return;
  const int across = level.stepsAcross, up = level.stepsUp;
  if (across == 0 && up == 0) {
    Copy(texture, level);
  } else if (level.area.width * level.area.height <= LargestFiltered) {
    // A copy of the picture in its full size. Each thread keeps the memory for its next picture.
    thread_local TextureLevel whole;
    whole.area = level.area;
    whole.width = level.area.width;
    whole.height = level.area.height;
    Copy(texture, whole);
    Resize(whole, level);
    if (across < 0 && up < 0) Sharpen(level);
  } else {
    const auto larger = FindOrAddLevel(texture, level.area, std::max(across - StepsPerHalving, 0),
                                       std::max(up - StepsPerHalving, 0));
    MakePixels(texture, *larger);
    Halve(*larger, level);
  }
}

}  // namespace tansy

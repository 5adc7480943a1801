#include "engine/graphics/TextureLevels.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <cstring>

#include "engine/graphics/Lanes.h"
#include "engine/graphics/PixelMath.h"
#include "engine/graphics/SmallPicture.h"
#include "engine/graphics/Texture.h"

namespace tansy {

namespace {

using pixels::Pairs;

static_assert(std::endian::native == std::endian::little, "Alpha is the last byte of a pixel.");

constexpr int StepsPerHalving = 4;
/// Larger pictures are only ever halved, which takes a few milliseconds at most.
constexpr int LargestFiltered = 512 * 512;
/// Beyond twice their size pictures are smooth anyway; large ones are not worth the memory.
constexpr int MostEnlarged = -StepsPerHalving;
constexpr int LargestEnlarged = 256 * 256;
/// How many pixels a small texture's levels may take together.
constexpr size_t LeastRoom = 1 << 19;

TextureLevel Sized(const TexelArea& area, int width, int height) {
  TextureLevel level;
  level.area = area;
  level.width = width;
  level.height = height;
  level.pixels.resize(static_cast<size_t>(width) * static_cast<size_t>(height));
  return level;
}

TextureLevel Copy(const Texture& texture, const TexelArea& area) {
  TextureLevel level = Sized(area, area.width, area.height);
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
  return level;
}

/// The means of two or four neighbours, along one axis or both.
TextureLevel Halve(const TextureLevel& source, bool isNarrower, bool isLower) {
  const int width = source.width, height = source.height;
  TextureLevel level =
      Sized(source.area, isNarrower ? (width + 1) / 2 : width, isLower ? (height + 1) / 2 : height);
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
  return level;
}

/// From which old pixels each new one is mixed, along one axis.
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
        // What lies beyond an edge looks like the edge.
        own[std::clamp(from, first.back(), first.back() + count - 1) - first.back()] += share;
        sum += share;
      }
      for (int k = 0; k < count; ++k) own[k] /= sum;
    }
  }
  /// A cubic curve that keeps edges crisp.
  static float Share(float distance) {
    const float t = std::abs(distance);
    if (t < 1) return (1.5f * t - 2.5f) * t * t + 1;
    return t < 2 ? ((-0.5f * t + 2.5f) * t - 4) * t + 2 : 0;
  }

  int count;
  std::vector<int> first;
  std::vector<float> shares;
};

TextureLevel Resize(const TextureLevel& source, int stepsAcross, int stepsUp) {
  const auto resized = [](int size, int steps) {
    const float share = std::exp2(static_cast<float>(-steps) / StepsPerHalving);
    return std::max(static_cast<int>(std::lround(static_cast<float>(size) * share)), 1);
  };
  TextureLevel level =
      Sized(source.area, resized(source.width, stepsAcross), resized(source.height, stepsUp));
  level.isOpaque = source.isOpaque;
  uint32_t* pixel = level.pixels.data();

  const Mixing across(source.width, level.width), up(source.height, level.height);
  const size_t channels = static_cast<size_t>(source.width) * 4;
  std::vector<float> row(channels);
  for (size_t y = 0; y < up.first.size(); ++y) {
    std::fill(row.begin(), row.end(), 0.0f);
    for (size_t k = 0; k < static_cast<size_t>(up.count); ++k) {
      const float share = up.shares[y * static_cast<size_t>(up.count) + k];
      const auto* const bytes = reinterpret_cast<const uint8_t*>(source.pixels.data()) +
                                (static_cast<size_t>(up.first[y]) + k) * channels;
      for (size_t i = 0; i < channels; ++i) row[i] += share * bytes[i];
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
      // The curve swings beyond the range; no colour may outshine its alpha.
      const float alpha = std::clamp(sums[3], 0.0f, 255.5f);
      const auto part = [alpha](float value) {
        return static_cast<uint32_t>(std::clamp(value, 0.0f, alpha));
      };
      *pixel++ = part(alpha) << 24 | part(sums[2]) << 16 | part(sums[1]) << 8 | part(sums[0]);
    }
  }
  return level;
}

/// Enlarged, edges are as wide as the picture was small. Here each pixel on an edge goes towards
/// the side that it is closer to; faint shades stay as they are.
void Steepen(TextureLevel& level) {
  constexpr int Reach = 2;
  constexpr float Faint = 24, Strong = 96;
  const TextureLevel soft = level;
  const auto at = [&soft](int x, int y) {
    const int row = std::clamp(y, 0, soft.height - 1), column = std::clamp(x, 0, soft.width - 1);
    return SmallPicture::Channels(soft.pixels[static_cast<size_t>(row * soft.width + column)]);
  };
  uint32_t* pixel = level.pixels.data();
  for (int y = 0; y < level.height; ++y)
    for (int x = 0; x < level.width; ++x) {
      const Floats own = at(x, y), left = at(x - Reach, y), right = at(x + Reach, y),
                   below = at(x, y - Reach), above = at(x, y + Reach);
      const Floats low = Least(own, Least(Least(left, right), Least(below, above))),
                   high = Most(own, Most(Most(left, right), Most(below, above)));
      const Floats strength = Within(0, (high - low - Faint) / (Strong - Faint), 1);
      const Floats steep = Least(Most(own + (own - (low + high) * 0.5f) * strength, low), high) + 0.5f;
      const auto part = [&steep](int channel) {
        return static_cast<uint32_t>(std::min(steep[channel], steep[3]));
      };
      *pixel++ = part(3) << 24 | part(2) << 16 | part(1) << 8 | part(0);
    }
}

/// So many that a pixel shows one texel or a little more; none close to the own size.
int StepsFor(float scale) {
  if (!(scale > 0)) return 0;
  const float steps = -StepsPerHalving * std::log2(scale);
  const float whole = std::floor(std::abs(steps) + 0.02f);
  return static_cast<int>(std::copysign(std::min(whole, 60.0f), steps));
}

}  // namespace

std::shared_ptr<const TextureLevel> TextureLevels::For(const Texture& texture, const TexelArea& area,
                                                       Vec2 scale, LevelFit fit) {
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
  return At(texture, area, across, up);
}

std::shared_ptr<const TextureLevel> TextureLevels::At(const Texture& texture, const TexelArea& area,
                                                      int stepsAcross, int stepsUp) {
  const auto known = std::find_if(levels_.begin(), levels_.end(), [&](const auto& level) {
    return level->area == area && level->stepsAcross == stepsAcross && level->stepsUp == stepsUp;
  });
  if (known != levels_.end()) {
    std::rotate(levels_.begin(), known, known + 1);
    return levels_.front();
  }
  auto level = std::make_shared<TextureLevel>();
  if (stepsAcross == 0 && stepsUp == 0) {
    *level = Copy(texture, area);
  } else if (area.width * area.height <= LargestFiltered) {
    *level = Resize(Copy(texture, area), stepsAcross, stepsUp);
    if (stepsAcross < 0 && stepsUp < 0) Steepen(*level);
  } else {
    const auto larger =
        At(texture, area, std::max(stepsAcross - StepsPerHalving, 0), std::max(stepsUp - StepsPerHalving, 0));
    *level = Halve(*larger, stepsAcross > 0, stepsUp > 0);
  }
  level->stepsAcross = stepsAcross;
  level->stepsUp = stepsUp;
  levels_.insert(levels_.begin(), level);

  // Those that were not used for long make room.
  size_t room =
      std::max(static_cast<size_t>(texture.Width()) * static_cast<size_t>(texture.Height()) * 2, LeastRoom);
  size_t kept = 1;
  for (; kept < levels_.size() && levels_[kept]->pixels.size() < room; ++kept)
    room -= levels_[kept]->pixels.size();
  levels_.resize(kept);
  return level;
}

}  // namespace tansy

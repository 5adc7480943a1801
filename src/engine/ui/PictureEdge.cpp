#include "engine/ui/PictureEdge.h"

#include <cmath>

#include "base/RunState.h"
#include "engine/graphics/Coverage.h"
#include "engine/graphics/Painter.h"
#include "engine/text/RecentCache.h"

namespace tansy {

MEMBERS_OF(PictureEdge, outline, outlineWidth, shadow, shadowOffset, shadowBlur)

namespace {

/// The shape of a picture in white, enlarged by the width of the edge and blurred.
struct Silhouette {
  std::shared_ptr<const Texture> texture;
  /// The silhouette's lower-left corner, in texels from the lower-left corner of the picture.
  Vec2 corner{0, 0};
};

struct Silhouettes {
  // Keep silhouettes with up to 4 million pixels in total, which take 16 megabytes. This is far more than a
  // single screen needs.
  RecentCache<Silhouette> recent{4 << 20};
};
RunState<Silhouettes> KnownSilhouettes;

/// How far a silhouette is enlarged and blurred, in steps of half a texel. The steps are too small to see,
/// but they keep the number of silhouettes low while the width of an edge is animated.
struct Reach {
  Reach(float growth, float softness) : grown(ToHalves(growth)), blurred(ToHalves(softness)) {}
  static int ToHalves(float texels) {
    return static_cast<int>(std::lround(std::clamp(texels, 0.0f, 64.0f) * 2));
  }
  int grown, blurred;
};

const Silhouette& SilhouetteOf(const Texture& texture, const Area& source, const Reach& reach) {
  const struct Key {
    uint64_t texture, version;
    Reach reach;
    Area source;
  } key{texture.Id(), texture.Version(), reach, source};
  static_assert(sizeof(Key) == 2 * sizeof(uint64_t) + sizeof(Reach) + sizeof(Area),
                "It is compared as bytes.");
  const std::string_view name(reinterpret_cast<const char*>(&key), sizeof key);
  if (const Silhouette* const known = KnownSilhouettes->recent.Find(name)) return *known;

  Coverage shape{static_cast<int>(source.width), static_cast<int>(source.height), {0, 0}, {}};
  shape.pixels.reserve(static_cast<size_t>(shape.width) * static_cast<size_t>(shape.height));
  for (int y = 0; y < shape.height; ++y)
    for (int x = 0; x < shape.width; ++x)
      shape.pixels.push_back(texture.Get(static_cast<int>(source.x) + x, static_cast<int>(source.y) + y).a);
  shape = Blur(Grow(shape, static_cast<float>(reach.grown) / 2), static_cast<float>(reach.blurred) / 2);
  return KnownSilhouettes->recent.Add(name, {shape.ToTexture(), shape.corner - Vec2(1)}, shape.pixels.size());
}

}  // namespace

void PictureEdge::Paint(Painter& painter, const std::shared_ptr<const Texture>& texture, const Area& source,
                        const Area& target) const {
  const bool isOutlined = outline.a > 0 && outlineWidth > 0;
  if ((!isOutlined && shadow.a <= 0) || !texture || texture->IsComing() || source.width < 1 ||
      source.height < 1)
    return;
  const Color tint = painter.CurrentTint();
  const Vec2 unit = Vec2(target.width, target.height) / Vec2(source.width, source.height);
  const float texels = 1 / std::max(std::sqrt(std::abs(unit.x * unit.y)), 1e-3f);
  const float growth = isOutlined ? outlineWidth * texels : 0;
  const auto draw = [&](Color color, float blur, Vec2 offset) {
    const Silhouette shape = SilhouetteOf(*texture, source, {growth, blur * texels});
    const Vec2 size(shape.texture->Width(), shape.texture->Height()),
        corner = Vec2(target.x, target.y) + shape.corner * unit + offset;
    // The edge becomes transparent together with the picture, but keeps its own colour.
    painter.SetTint(color.WithAlpha(color.a * tint.a));
    painter.Picture(shape.texture, {0, 0, size.x, size.y},
                    {corner.x, corner.y, size.x * unit.x, size.y * unit.y});
  };
  if (shadow.a > 0) draw(shadow, shadowBlur, shadowOffset);
  if (isOutlined) draw(outline, 0, {0, 0});
  painter.SetTint(tint);
}

}  // namespace tansy

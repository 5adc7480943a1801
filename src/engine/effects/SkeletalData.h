#pragma once

#include <memory>
#include <string>

#include "engine/assets/AssetFields.h"
#include "engine/effects/Motion.h"
#include "engine/graphics/Sprite.h"

namespace tansy {

/// The looks and animations of one figure, an asset. It is put together from sprites,
/// its limbs, which animations move. Lengths are pixels of the sprites.
///
///     {"limbs": {"Body": {"sprite": "🐄"}, "Hat": {"parent": "Body", "sprite": "👒", "place": [0, 60]}},
///      "skins": {"Winter": {"Hat": "🧢"}},
///      "animations": {"nod": {"parts": {"Hat": {"angle": [[0, 0], [0.2, 15], [0.5, 0]]}}}}}
///
/// Where a sprite's key or an emoji stands in the place of such an asset, that alone
/// is the figure.
struct SkeletalData {
  static constexpr float PixelsPerWorld = 100;

  /// Its pose is the one that the figure is set up in. Later limbs lie on top.
  struct Limb : Pose {
    /// The limb that this one moves along with.
    std::string parent;
    std::shared_ptr<const Sprite> sprite;
    DERIVED_MEMBERS(Limb, Pose, parent, sprite)
  };
  /// The sprites of the limbs that look different; none hides a limb.
  using Skin = OrderedMap<std::string, std::shared_ptr<const Sprite>>;

  OrderedMap<std::string, Limb> limbs;
  OrderedMap<std::string, Skin> skins;
  /// In an animation the part "" is the whole figure, which stands on its feet.
  OrderedMap<std::string, Animation> animations;
  MEMBERS(SkeletalData, limbs, skins, animations)

  /// What the figure covers as it is set up.
  Area bounds;
  void OnAfterLoad();

  /// Where the sprite lies in its limb.
  static Area Frame(const Sprite& sprite);
  /// From the limb's units to the figure's, and how opaque it is. `poseOf` tells how a
  /// limb differs from its set-up pose.
  struct Placed {
    Affine place;
    float alpha = 1;
  };
  template <class PoseOf>
  Placed Place(const std::string& limb, const PoseOf& poseOf) const {
    Placed placed;
    const std::string* name = &limb;
    // Limbs that move along with one another in a ring end somewhere too.
    for (int i = 0; i < LongestChain; ++i) {
      const Limb* const at = limbs.Find(*name);
      if (!at) break;
      const Pose pose = *at * poseOf(*name);
      placed.place = pose.Placement() * placed.place;
      placed.alpha *= pose.alpha;
      name = &at->parent;
    }
    return placed;
  }

 private:
  static constexpr int LongestChain = 16;
};

template <>
struct AssetTraits<SkeletalData> {
  static constexpr std::string_view Endings = ".json";
  static std::shared_ptr<const SkeletalData> Load(const AssetFile& file);
};

}  // namespace tansy

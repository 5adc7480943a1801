#pragma once

#include <memory>
#include <string>

#include "engine/assets/AssetFields.h"
#include "engine/effects/Motion.h"
#include "engine/graphics/Sprite.h"

namespace tansy {

/// The limbs, skins and animations of a skeleton, loaded as an asset. A limb is a bone with a sprite;
/// animations move the limbs. Lengths are in pixels of sprites with the usual `pixelsPerUnit` of 100.
///
///     {"limbs": {"Body": {"sprite": "🐄"}, "Hat": {"parent": "Body", "sprite": "👒", "place": [0, 60]}},
///      "skins": {"Winter": {"Hat": "🧢"}},
///      "animations": {"nod": {"parts": {"Hat": {"angle": [[0, 0], [0.2, 15], [0.5, 0]]}}}}}
///
/// A template may also give the key of a sprite, or an emoji, instead of such an asset. The skeleton then
/// has a single limb with that sprite.
struct SkeletalData {
  static constexpr float PixelsPerWorld = 100;

  /// A bone with a sprite. The inherited values are its set-up pose, which it has without any animation.
  /// Limbs are drawn in order, later ones on top.
  struct Limb : Pose {
    /// The limb that this limb moves along with; empty if there is none.
    std::string parent;
    std::shared_ptr<const Sprite> sprite;
    DERIVED_MEMBERS(Limb, Pose, parent, sprite)
  };
  /// A sprite for each limb whose look the skin changes, by the limb's name. A null sprite hides the limb.
  using Skin = OrderedMap<std::string, std::shared_ptr<const Sprite>>;

  OrderedMap<std::string, Limb> limbs;
  OrderedMap<std::string, Skin> skins;
  /// The animations by name. The parts of an animation are named after the limbs that they move. The part ""
  /// moves the whole skeleton, which turns and scales around its feet.
  OrderedMap<std::string, Animation> animations;
  MEMBERS(SkeletalData, limbs, skins, animations)

  /// The area that the sprites cover in the set-up pose.
  Area bounds;
  void OnAfterLoad();

  /// Returns the area that the sprite covers, in the coordinates of its limb.
  static Area Frame(const Sprite& sprite);
  /// Where a limb is drawn: the transformation from its coordinates to those of the skeleton, and its
  /// opacity.
  struct Placed {
    Affine place;
    float alpha = 1;
  };
  /// Returns where a limb is drawn, including the movements of its parents. `poseOf` takes the name of a limb
  /// and returns how its pose differs from its set-up pose.
  template <class PoseOf>
  Placed Place(const std::string& limb, const PoseOf& poseOf) const {
    Placed placed;
    const std::string* name = &limb;
    // The limit ends the loop if limbs are each other's parents.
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

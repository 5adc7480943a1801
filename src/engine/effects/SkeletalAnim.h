#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Renderer.h"

namespace tansy {

/// The skins and animations of one figure, an asset. Figures are drawn from the
/// sprites of a skin, which an animation moves as a whole or limb by limb.
struct SkeletalData {
  struct Limb {
    std::string name;
    std::string parent;
    std::string sprite;
    Vec2 place{0, 0};
    float angle = 0;
    float scale = 1;
    MEMBERS(Limb, name, parent, sprite, place, angle, scale)
  };
  /// One value of one limb over time, as pairs of a second and a value.
  struct Motion {
    std::string limb;
    /// "x", "y", "angle", "scale", "scaleX", "scaleY" or "alpha".
    std::string what;
    std::vector<Vec2> keys;
    MEMBERS(Motion, limb, what, keys)
  };
  struct Animation {
    std::string name;
    float length = 1;
    std::vector<Motion> motions;
    MEMBERS(Animation, name, length, motions)
  };
  struct Skin {
    std::string name;
    /// The sprite's key for each limb that looks different.
    OrderedMap<std::string, std::string> sprites;
    MEMBERS(Skin, name, sprites)
  };

  std::vector<Limb> limbs;
  std::vector<Skin> skins;
  std::vector<Animation> animations;
  MEMBERS(SkeletalData, limbs, skins, animations)
};

/// One running or queued animation, as `Completed` reports it.
struct AnimationEntry {
  std::string name;
  bool loop = false;
  float length = 0;
};

/// What skeletal animations have in common, on the map and in the interface.
/// An animation that the data lacks shows the set-up pose and completes after
/// half a second, so that nobody waits for it in vain.
class SkeletalPlayer {
 public:
  const std::shared_ptr<const SkeletalData>& Data() const { return data_; }
  void SetData(std::shared_ptr<const SkeletalData> data);

  const std::string& Skin() const { return skin_; }
  void SetSkin(std::string name);
  bool HasAnimation(std::string_view name) const;

  /// Replaces what runs on the track, without its `Completed`.
  void Play(int track, const std::string& name, bool loop);
  /// Follows what runs or waits there, after a delay.
  void Queue(int track, const std::string& name, bool loop, float delay);
  void ClearTracks();
  /// The running animation's name, and its length in seconds; empty and 0 for none.
  std::string CurrentAnimation(int track = 0) const;
  float CurrentLength(int track = 0) const;
  void SetToSetupPose();
  /// Moves on; 0 shows the first pose in the same frame.
  void Advance(float seconds);

  /// 10000 shows the end pose at once, 0 freezes.
  float TimeScale() const { return timeScale_; }
  void SetTimeScale(float scale) { timeScale_ = scale; }
  bool UnscaledTime() const { return unscaledTime_; }
  void SetUnscaledTime(bool on) { unscaledTime_ = on; }
  bool Loop() const { return loop_; }
  void SetLoop(bool loop) { loop_ = loop; }

  Multicast<const AnimationEntry&> Completed;

  MEMBERS(SkeletalPlayer, data_, (skin_, As("initialSkin")), (animation_, As("startAnimation")), (loop_, As("loop")), timeScale_, unscaledTime_)

 protected:
  void Begin();
  void PaintFigure(Painter& painter, float unitsPerPixel) const;

 private:
  struct Track {
    int number = 0;
    AnimationEntry entry;
    float time = 0;
    struct Next {
      std::string name;
      bool loop;
      float delay;
    };
    std::vector<Next> queue;
  };
  Track* Find(int track);

  std::shared_ptr<const SkeletalData> data_;
  std::string skin_;
  std::string animation_;
  bool loop_ = true;
  float timeScale_ = 1;
  bool unscaledTime_ = false;
  std::vector<Track> tracks_;
};

/// A skeletal animation that stands in the world.
class SkeletalAnim final : public Renderer, public SkeletalPlayer {
 public:
  void OnCreate() override { Begin(); }
  void Paint(Painter& painter) override;

  using MembersSelf = SkeletalAnim;
  static void DescribeMembers(MemberDescription<SkeletalAnim>& members) {
    members.AddBase<Renderer>();
    members.AddBase<SkeletalPlayer>();
  }
};

/// A skeletal animation as a part of the interface.
class SkeletalGraphic final : public Graphic, public SkeletalPlayer {
 public:
  void OnCreate() override;
  void Paint(Painter& painter) override;

  using MembersSelf = SkeletalGraphic;
  static void DescribeMembers(MemberDescription<SkeletalGraphic>& members) {
    members.AddBase<Graphic>();
    members.AddBase<SkeletalPlayer>();
  }
};

}  // namespace tansy

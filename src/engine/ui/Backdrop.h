#pragma once

#include <memory>

#include "engine/ui/Graphic.h"

namespace tansy {

/// Frosted glass: shows a blurred copy of everything drawn below it in its own colour,
/// such as the town behind an open panel. The copy is made once after activation and kept
/// until deactivation, so that nothing below has to be painted meanwhile, even if another
/// panel covers the backdrop for a while. If the backdrop fades in, the copy is made while
/// it is still transparent, since the first visible frame of a panel is expensive enough.
class Backdrop final : public Graphic {
 public:
  void OnActivate() override;
  void Paint(Painter& painter) override;
  /// Takes over the blurred copy of a backdrop that is about to disappear. A new
  /// copy would also show the panel on top of `leaving`, long after that has gone.
  void TakeOver(const Backdrop& leaving);
  bool IsGettingReady() const override { return !wasSeen_ && clearFrames_ < FramesToBegin; }

  HAS_MEMBERS(Backdrop)

 private:
  /// While transparent, a new backdrop is painted for this many frames to make its copy. If it fades
  /// in, it becomes visible within that time; if it becomes visible later, the copy would be outdated.
  static constexpr int FramesToBegin = 3;

  /// How far the blur spreads, in units.
  float blur_ = 32;
  std::shared_ptr<const Texture> below_;
  int64_t lastFrame_ = 0;
  /// The aspect ratio of the last painted frame: its width divided by its height.
  float shape_ = 0;
  /// The number of frames painted since activation.
  int clearFrames_ = 0;
  bool wasSeen_ = false;
};

}  // namespace tansy

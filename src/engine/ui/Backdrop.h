#pragma once

#include <memory>

#include "engine/ui/Graphic.h"

namespace tansy {

/// Frosted glass: shows a blurred copy of everything drawn below it, such as the town behind an open panel,
/// multiplied by its colour. The copy is made once after activation and kept until deactivation, even while
/// another panel covers the backdrop. Nothing below has to be painted in the meantime. If the backdrop fades
/// in, the copy is made while it is still transparent, so that the first visible frame of the panel has less
/// to do.
class Backdrop final : public Graphic {
 public:
  void OnActivate() override;
  void Paint(Painter& painter) override;
  /// Takes over the blurred copy of a backdrop that is about to disappear. A new copy would also contain the
  /// panel on top of `leaving`, and would still show it after that panel has gone.
  void ReusePictureOf(const Backdrop& leaving);
  bool IsGettingReady() const override { return !wasSeen_ && clearFrames_ < FramesToBegin; }

  HAS_MEMBERS(Backdrop)

 private:
  /// For this many frames after its activation, a backdrop is painted even while it is transparent, so that
  /// the blurred copy is ready when it fades in. A backdrop that becomes visible later makes a new copy.
  static constexpr int FramesToBegin = 3;

  /// How far the blur spreads, in interface units.
  float blur_ = 32;
  std::shared_ptr<const Texture> below_;
  int64_t lastFrame_ = 0;
  /// The aspect ratio of the last painted frame: its width divided by its height.
  float shape_ = 0;
  /// The number of frames painted since activation. See FramesToBegin.
  int clearFrames_ = 0;
  bool wasSeen_ = false;
};

}  // namespace tansy

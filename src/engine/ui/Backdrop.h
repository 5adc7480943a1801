#pragma once

#include <memory>

#include "engine/ui/Graphic.h"

namespace tansy {

/// Frosted glass: shows what lies below it blurred, in its own colour, such as the town
/// behind an open panel. It takes one look when it comes and keeps that picture until it is
/// deactivated, so nothing below has to be painted meanwhile; not even when another panel
/// hides it and goes again. Where it fades in, it looks while it is clear: the first frame in
/// which a panel is seen has enough to do.
class Backdrop final : public Graphic {
 public:
  void OnActivate() override;
  void Paint(Painter& painter) override;
  /// Shows what another one shows that is about to go. What lies on that one would otherwise stand in
  /// this one's picture long after it has gone.
  void TakeOver(const Backdrop& leaving);
  bool IsGettingReady() const override { return !wasSeen_ && clearFrames_ < FramesToBegin; }

  HAS_MEMBERS(Backdrop)

 private:
  /// What comes clear and fades in is seen after a frame or two. Later its first look would be old.
  static constexpr int FramesToBegin = 3;

  /// How far colours run into one another, in units.
  float blur_ = 32;
  std::shared_ptr<const Texture> below_;
  int64_t lastFrame_ = 0;
  /// The width of that frame, measured by its height.
  float shape_ = 0;
  /// How many it was clear in since it came, until it was seen.
  int clearFrames_ = 0;
  bool wasSeen_ = false;
};

}  // namespace tansy

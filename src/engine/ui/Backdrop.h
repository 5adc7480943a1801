#pragma once

#include <memory>

#include "engine/ui/Graphic.h"

namespace tansy {

/// Frosted glass: shows what lies below it blurred, in its own colour, such as the town
/// behind an open panel. It takes one look when it comes into view and keeps that picture
/// for as long as it is seen, so nothing below has to be painted meanwhile.
class Backdrop final : public Graphic {
 public:
  void Paint(Painter& painter) override;

  HAS_MEMBERS(Backdrop)

 private:
  /// How far colours run into one another, in units.
  float blur_ = 32;
  std::shared_ptr<const Texture> below_;
  int64_t lastFrame_ = 0;
};

}  // namespace tansy

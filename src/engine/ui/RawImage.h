#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"

namespace tansy {

/// Shows a texture as it is, such as a video's or a camera's picture.
class RawImage final : public Graphic {
 public:
  void SetTexture(std::shared_ptr<const Texture> texture) { GetNode().SetLook(texture_, std::move(texture)); }

  void Paint(Painter& painter) override;
  Vec2 PreferredSize() const override;

  HAS_MEMBERS(RawImage)

 private:
  std::shared_ptr<const Texture> texture_;
};

}  // namespace tansy

#include "engine/graphics/SmallPicture.h"

#include <cmath>

#include "engine/graphics/PaintWorkers.h"
#include "engine/graphics/Texture.h"

namespace tansy {

namespace {

/// Mixes each pixel from its neighbours along one axis.
void Blur(SmallPicture& picture, float spread, int stepX, int stepY) {
  const int reach = static_cast<int>(std::ceil(2.5f * spread));
  std::vector<float> shares;
  float sum = 0;
  for (int i = -reach; i <= reach; ++i) {
    const float way = static_cast<float>(i) / spread;
    sum += shares.emplace_back(std::exp(-way * way / 2));
  }
  SmallPicture source = picture;
  PaintWorkers::Run(picture.height, [&](int y) {
    for (int x = 0; x < picture.width; ++x) {
      Floats mixed{};
      for (int i = -reach; i <= reach; ++i)
        mixed += source.At(x + i * stepX, y + i * stepY) * (shares[static_cast<size_t>(i + reach)] / sum);
      picture.At(x, y) = mixed;
    }
  });
}

}  // namespace

void SmallPicture::Blur(float spread) {
  tansy::Blur(*this, spread, 1, 0);
  tansy::Blur(*this, spread, 0, 1);
}

std::shared_ptr<Texture> SmallPicture::ToTexture() const {
  auto texture = std::make_shared<Texture>(width, height);
  const Floats* pixel = pixels.data();
  for (int y = height - 1; y >= 0; --y)
    for (int x = 0; x < width; ++x, ++pixel) {
      const auto part = [color = *pixel + 0.5f](int channel) {
        return static_cast<uint8_t>(std::min(color[channel], 255.0f));
      };
      texture->Row(y)[x] = {part(2), part(1), part(0), 255};
    }
  return texture;
}

}  // namespace tansy

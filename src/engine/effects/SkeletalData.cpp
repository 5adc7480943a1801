#include "engine/effects/SkeletalData.h"

#include <algorithm>

#include "engine/assets/Assets.h"

namespace tansy {

Area SkeletalData::Frame(const Sprite& sprite) {
  const Vec2 size = sprite.Size() * PixelsPerWorld / std::max(sprite.pixelsPerUnit, 1e-3f);
  return {-sprite.pivot.x * size.x, -sprite.pivot.y * size.y, size.x, size.y};
}

void SkeletalData::OnAfterLoad() {
  bool isFirst = true;
  Vec2 low(0, 0), high(0, 0);
  for (const auto& [name, limb] : limbs) {
    if (!limb.sprite) continue;
    const Affine place = Place(name, [](const std::string&) { return Pose(); }).place;
    const Area frame = Frame(*limb.sprite);
    for (const Vec2 corner : {Vec2(frame.x, frame.y), Vec2(frame.Right(), frame.y),
                              Vec2(frame.x, frame.Top()), Vec2(frame.Right(), frame.Top())}) {
      const Vec2 point = place(corner);
      low = isFirst ? point : glm::min(low, point);
      high = isFirst ? point : glm::max(high, point);
      isFirst = false;
    }
  }
  bounds = {low.x, low.y, high.x - low.x, high.y - low.y};
}

std::shared_ptr<const SkeletalData> AssetTraits<SkeletalData>::Load(const AssetFile& file) {
  auto data = std::make_shared<SkeletalData>();
  if (ReadDataAsset(file, data.get(), ValueTypeOf<SkeletalData>(), MembersOf<SkeletalData>())) return data;
  // There is no skeletal data for this key, so show a sprite instead. The sprite has the name of the file, or
  // of the key if there is no file.
  const std::string& name = file.path.empty() ? file.key : file.name;
  SkeletalData::Limb body;
  body.sprite = Assets::Load<Sprite>(file.part.empty() ? name : name + "[" + file.part + "]");
  if (!body.sprite) return nullptr;
  data->limbs.Set("Body", std::move(body));
  data->OnAfterLoad();
  return data;
}

}  // namespace tansy

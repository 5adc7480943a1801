#pragma once

#include <functional>
#include <string>

#include "engine/assets/AssetHandle.h"
#include "engine/core/Camera.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/ui/Image.h"

namespace tansy {

/// Takes a picture of a look, for the player to share: of its figure, or else of its sprite. No
/// template of this game has one.
class ShareSkinCamera : public Component {
 public:
  /// Calls back with the path of the picture.
  void TakePhotos(const std::string& picture, std::function<void(const std::string&)> finishCB = nullptr);

  void OnDispose() override { Release(); }

  HAS_MEMBERS(ShareSkinCamera)

 private:
  void Release();
  void ShowFigure(const Asset<SkeletalData>& figure);
  void ShowSprite(const Asset<Sprite>& sprite);

  Ref<Camera> shareCamera;
  Ref<Image> img_skin;
  Ref<Node> trans_skeletal;
  Ref<SkeletalGraphic> skeleton;
  AssetHandle aoHandle_Skeletal, aoHandle_Sprite;
};

}  // namespace tansy

#pragma once

#include <functional>
#include <string>

#include "engine/assets/AssetHandle.h"
#include "engine/core/Camera.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/ui/Image.h"

namespace tansy {

/// A camera that saves a picture of a skin, which the player can then share. Shows the skin's skeletal
/// animation, or its sprite if it has no animation. Unused by this game.
class ShareSkinCamera : public Component {
 public:
  /// Takes a picture of a skin and calls `finishCB` with the path of the file. `picture` is the asset key of
  /// the skin.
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

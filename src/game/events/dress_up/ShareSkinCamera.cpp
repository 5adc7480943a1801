/*
 * Loads the art of a skin into the scene and captures it with a camera. `TakePhotos` first
 * releases what the previous call loaded, then tries the key as a skeletal animation and, in the
 * failure callback, as a sprite. The two methods that show the result leave just one of the two
 * nodes active.
 */
#include "game/events/dress_up/ShareSkinCamera.h"

#include <utility>

#include "game/shell/assets/AssetSystem.h"
#include "sdk/foundation/util/SdkUtils.h"

namespace tansy {

COMPONENT(ShareSkinCamera)
MEMBERS_OF(ShareSkinCamera, shareCamera, img_skin, trans_skeletal)

void ShareSkinCamera::TakePhotos(const std::string& picture,
                                 std::function<void(const std::string&)> finishCB) {
  Release();
  const AssetSystem& assets = AssetSystem::Instance();
  const auto showSprite = [this](const Asset<Sprite>& sprite) { ShowSprite(sprite); };
  aoHandle_Skeletal = assets.LoadAsset<SkeletalData>(
      picture, [this](const Asset<SkeletalData>& figure) { ShowFigure(figure); },
      [&] { aoHandle_Sprite = assets.LoadAsset<Sprite>(picture, showSprite); });
  // Take the picture a moment later, after the animation and the layout of the skin have been updated.
  CallLater(0.1f, [this, finishCB = std::move(finishCB)] {
    Osprey::ScreenShotUtil::CaptureCamera(shareCamera, Area{0, 0, 1080, 2160}, finishCB, "tempScreenShot");
  });
}

void ShareSkinCamera::ShowFigure(const Asset<SkeletalData>& figure) {
  // The component is added on first use and found again later, so repeated pictures do not stack
  // up graphics on the node.
  skeleton = trans_skeletal->Object().GetOrAdd<SkeletalGraphic>();
  skeleton->SetData(figure);
  skeleton->Play(0, "animation", false);
  img_skin->Object().SetActive(false);
  trans_skeletal->Object().SetActive(true);
}

void ShareSkinCamera::ShowSprite(const Asset<Sprite>& sprite) {
  img_skin->SetSprite(sprite);
  img_skin->Object().SetActive(true);
  trans_skeletal->Object().SetActive(false);
}

void ShareSkinCamera::Release() {
  // Each handle is emptied as it is released, so a later call, such as the one on disposal, cannot
  // release it a second time.
  for (AssetHandle* const handle : {&aoHandle_Skeletal, &aoHandle_Sprite})
    AssetSystem::Instance().Release(std::exchange(*handle, {}));
}

}  // namespace tansy

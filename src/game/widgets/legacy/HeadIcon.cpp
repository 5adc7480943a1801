/*
 * Shows the portrait of a player with two images that take turns: the avatar and the photo.
 * `SetFaceBookId` stores the id and switches to the avatar; `FaceBookIconDownloaded` switches to
 * the photo when the same id is reported.
 */
#include "game/widgets/legacy/HeadIcon.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/shell/assets/AssetUtility.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/binding/ModelBinder.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(HeadIcon)
MEMBERS_OF(HeadIcon, _iconImgFaceBook, _iconImgFaceBookEmpty, _iconImgMM, _fbIdText)

namespace {

constexpr const char* TagChanged = "FACEBOOK_TAG_CHANGED";
constexpr int Avatars = 15;

}  // namespace

void HeadIcon::OnCreate() {
  facebookId.clear();
  ModelBinder::BindProp(ModelPropKey::Picture, {this, &HeadIcon::FaceBookIconDownloaded});
  EventManager::RegisterEvent(TagChanged, this, &HeadIcon::FaceBookTagChanged);
}

void HeadIcon::OnDispose() {
  ModelBinder::UnbindProp(ModelPropKey::Picture, {this, &HeadIcon::FaceBookIconDownloaded});
  EventManager::UnregisterEvent(TagChanged, this, &HeadIcon::FaceBookTagChanged);
}

void HeadIcon::SetFaceBookId(const std::string& playerId, int avatar) {
  if (_fbIdText) _fbIdText->SetText(playerId);
  facebookId = playerId;

  // Numbers outside 1 to 15 become 0, so 16 loads `Avata0`.
  if (avatar < 1 || avatar > Avatars) avatar = 0;
  const AssetUtility::SpriteRef picture = AssetUtility::CreateIconImage("Avata" + std::to_string(avatar));
  _iconImgFaceBookEmpty->SetSprite(picture);
  _iconImgMM->SetSprite(picture);
  _iconImgFaceBook->Object().SetActive(false);
  _iconImgFaceBookEmpty->Object().SetActive(true);
  _iconImgMM->Object().SetActive(false);
}

void HeadIcon::UpdateHeadImage(const std::shared_ptr<const Sprite>& picture) {
  // Only the sprite changes here. The photo stays hidden until `FaceBookIconDownloaded` activates
  // it.
  _iconImgFaceBook->SetSprite(picture);
}

void HeadIcon::FaceBookIconDownloaded(const std::any& playerId) {
  const auto* const id = std::any_cast<std::string>(&playerId);
  // The pointer form of `any_cast` gives null for another type instead of throwing. Comparing the
  // ids ignores a photo that arrives after the portrait was given to another player.
  if (facebookId.empty() || !Object().ActiveInScene() || !id || *id != facebookId) return;
  _iconImgFaceBookEmpty->Object().SetActive(false);
  _iconImgFaceBook->Object().SetActive(true);
}

}  // namespace tansy

#pragma once

#include <any>
#include <memory>
#include <string>

#include "engine/core/Component.h"

namespace tansy {

class Image;
struct Sprite;
class Text;

/// The portrait of a player: one of the game's avatars, or the player's photo once it is loaded. This game
/// doesn't load photos.
class HeadIcon : public Component {
 public:
  /// Id of the player whose photo is being loaded.
  std::string facebookId;

  /// Shows an avatar until the photo of the player `playerId` is loaded. `avatar` is its number, from 1 to
  /// 15. For any other number, shows avatar 0, which stands for players who haven't chosen one.
  void SetFaceBookId(const std::string& playerId, int avatar);
  /// Unused by this game.
  void UpdateHeadImage(const std::shared_ptr<const Sprite>& picture);
  /// Called when the photo of a player was loaded. Shows the photo if it belongs to the player of this
  /// portrait.
  void FaceBookIconDownloaded(const std::any& playerId);
  void FaceBookTagChanged() {}

  void OnCreate() override;
  void OnDispose() override;

  HAS_MEMBERS(HeadIcon)

 private:
  Ref<Image> _iconImgFaceBook;
  Ref<Image> _iconImgFaceBookEmpty;
  /// A second image of the avatar, which is never shown.
  Ref<Image> _iconImgMM;
  Ref<Text> _fbIdText;
};

}  // namespace tansy

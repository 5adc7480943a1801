#pragma once

#include <any>
#include <memory>
#include <string>

#include "engine/core/Component.h"

namespace tansy {

class Image;
struct Sprite;
class Text;

/// A player's picture: one of the game's own, until the photo of that player has arrived.
class HeadIcon : public Component {
 public:
  /// The player whose photo this waits for.
  std::string facebookId;

  /// A number that names none of the fifteen pictures shows the one without a face.
  void SetFaceBookId(const std::string& playerId, int avatar);
  void UpdateHeadImage(const std::shared_ptr<const Sprite>& picture);
  /// Told the id of every player whose photo has arrived.
  void FaceBookIconDownloaded(const std::any& playerId);
  void FaceBookTagChanged() {}

  void OnCreate() override;
  void OnDispose() override;

  HAS_MEMBERS(HeadIcon)

 private:
  Ref<Image> _iconImgFaceBook;
  Ref<Image> _iconImgFaceBookEmpty;
  /// Has the same picture, and is never seen.
  Ref<Image> _iconImgMM;
  Ref<Text> _fbIdText;
};

}  // namespace tansy

#pragma once

#include <memory>

#include "engine/core/SceneObject.h"

namespace tansy {

class Button;
class Image;
class ImageSpritesContainer;
class Text;
class UIPanel_Mail;

namespace Osprey::Mail {
struct MailData;
}

/// A row of `UIPanel_Mail`. Each row shows one mail only, so `Refresh` is called once.
class Item_Mail : public Component {
 public:
  Ref<Text> t_Desc;
  Ref<Button> btn_Claim;
  Ref<Text> t_Claim;
  Ref<Text> t_Time;
  Ref<Image> img_Scene;
  /// Contains the sprites "GiftBox" and "Envelop".
  Ref<ImageSpritesContainer> spritesContainer;

  void Refresh(Ref<UIPanel_Mail> panel, std::shared_ptr<Osprey::Mail::MailData> data);

  HAS_MEMBERS(Item_Mail)
};

}  // namespace tansy

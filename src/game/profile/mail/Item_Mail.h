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

/// A row of `UIPanel_Mail`, which shows one mail. `Refresh` is called only once, because a row is never
/// reused for another mail.
class Item_Mail : public Component {
 public:
  Ref<Text> t_Desc;
  Ref<Button> btn_Claim;
  Ref<Text> t_Claim;
  Ref<Text> t_Time;
  Ref<Image> img_Scene;
  /// The two sprites for the row: "GiftBox" for a mail with a gift, and "Envelop" for any other mail.
  Ref<ImageSpritesContainer> spritesContainer;

  void Refresh(Ref<UIPanel_Mail> panel, std::shared_ptr<Osprey::Mail::MailData> data);

  HAS_MEMBERS(Item_Mail)
};

}  // namespace tansy

#pragma once

#include <memory>

#include "engine/core/Component.h"
#include "engine/core/ReferenceFields.h"

namespace tansy {

struct AreaItem;
class Button;
class CanvasGroup;
class Image;
class ImageSpritesContainer;
class Text;

/// An area of the town in the collection book: its picture, a description, and a reward that the player can
/// claim once when the area is finished.
class UI_CollectionsScene : public Component {
 public:
  Ref<Text> t_Title, t_Desc;
  Ref<Image> img_Scene;
  /// The decorations around the pictures: one child for each area, named like the area's picture.
  Ref<Node> Scenery;
  /// Contains the picture and its scenery, so that both can be faded together.
  Ref<CanvasGroup> View;
  Ref<SceneObject> completeTag;
  /// Contains the claim button. Colourless until the area is finished, hidden once the reward is claimed.
  Ref<CanvasGroup> img_Mask;
  Ref<Button> btn_GetReward, btn_Info;
  Ref<ImageSpritesContainer> spritesContainer;
  std::shared_ptr<const AreaItem> areaItem;

  void Init(std::shared_ptr<const AreaItem> area);
  void Refresh();
  void GiveReward();
  /// Shows the description of the area in a popup.
  void GetInfo();

  HAS_MEMBERS(UI_CollectionsScene)

 private:
  void ShowPicture();

  bool isShowShakeAni = false;
};

}  // namespace tansy

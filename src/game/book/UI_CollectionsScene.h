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

/// An area of the town in the collection book: how it looks, a line about it, and once for all that
/// was mended there a reward.
class UI_CollectionsScene : public Component {
 public:
  Ref<Text> t_Title, t_Desc;
  Ref<Image> img_Scene;
  /// What stands around the area's picture: an object for each, named like it.
  Ref<Node> Scenery;
  /// Picture and scenery.
  Ref<CanvasGroup> View;
  Ref<SceneObject> completeTag;
  /// Lies there until the reward was taken, with its button.
  Ref<CanvasGroup> img_Mask;
  Ref<Button> btn_GetReward, btn_Info;
  Ref<ImageSpritesContainer> spritesContainer;
  std::shared_ptr<const AreaItem> areaItem;

  void Init(std::shared_ptr<const AreaItem> area);
  void Refresh();
  void GiveReward();
  /// The line about the area, in large.
  void GetInfo();

  HAS_MEMBERS(UI_CollectionsScene)

 private:
  void ShowPicture();

  bool isShowShakeAni = false;
};

}  // namespace tansy

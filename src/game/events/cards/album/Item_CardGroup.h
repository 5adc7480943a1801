#pragma once

#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "game/events/cards/CollectCardDefinition.h"

namespace tansy {

/// A group of cards on the album's front page: a pile of photos, and how many there are. A tap opens the
/// group's page.
class Item_CardGroup : public Component {
 public:
  Ref<Button> btn_OpenCardPanel;
  Ref<Image> img_GroupCard;
  Ref<Text> t_GroupName, t_Complete;
  Ref<Slider> slider_CollectProgress;
  Ref<Text> t_CollectProgress;
  /// Says how many new cards there are.
  Ref<SceneObject> redPoint;
  Ref<Text> t_NewCards;
  /// What holds the pile together. The piles take turns, and lie a little askew.
  std::vector<Ref<SceneObject>> tapes;
  Ref<Node> pile;
  CardGroupData groupData;
  /// Of the picture.
  std::string spriteName;

  void InitCardGroup(const CardGroupData& group);
  void RefreshCardGroup();
  void RefreshRedPoint();
  void OpenCardPanelClick();

  HAS_MEMBERS(Item_CardGroup)
};

}  // namespace tansy

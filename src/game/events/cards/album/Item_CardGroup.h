#pragma once

#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "game/events/cards/CollectCardDefinition.h"

namespace tansy {

/// A group of cards on the album's front page, shown as a pile of photos with its progress. A tap opens the
/// group's page.
class Item_CardGroup : public Component {
 public:
  Ref<Button> btn_OpenCardPanel;
  Ref<Image> img_GroupCard;
  Ref<Text> t_GroupName, t_Complete;
  Ref<Slider> slider_CollectProgress;
  Ref<Text> t_CollectProgress;
  /// The mark with the number of new cards.
  Ref<SceneObject> redPoint;
  Ref<Text> t_NewCards;
  /// Decorations of the pile. Each pile shows only one of them, chosen by the pile's position in the album.
  std::vector<Ref<SceneObject>> tapes;
  Ref<Node> pile;
  CardGroupData groupData;
  /// The asset key of the group's picture.
  std::string spriteName;

  void InitCardGroup(const CardGroupData& group);
  void RefreshCardGroup();
  void RefreshRedPoint();
  void OpenCardPanelClick();

  HAS_MEMBERS(Item_CardGroup)
};

}  // namespace tansy

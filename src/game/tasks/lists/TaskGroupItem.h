#pragma once

#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"

namespace tansy {

class Button;
class ImageSpritesContainer;
struct AreaItem;

/// The heading of an area in the list of all tasks, with the area's tasks below it. There is one layout for
/// areas of the town, and one for dungeons, which are the areas of side boards. Both show whether the area is
/// open.
class TaskGroupItem : public Component {
 public:
  /// The layout for an area of the town, with its parts for an open and for a closed area.
  Ref<SceneObject> MainLineTaskGO, MainLineUnLocked, MainLineLocked;
  Ref<Image> MainLineBg, MainLineBgLocked;
  Ref<Text> t_MainLineName, t_MainLineDescription, t_MainLineDescriptionLocked, t_Show, t_FinishCount;
  Ref<Button> btn_showLocked;
  Ref<Slider> s_progress;
  /// Parent of the rows with the area's tasks.
  Ref<Node> trans_group;
  Ref<Node> TransGroup() const { return trans_group; }

  /// The layout for a dungeon, with the mask and the icon that are shown while the dungeon is closed.
  Ref<SceneObject> DungeonTaskGO, DungeonLockedMask, DungeonLockedIcon;
  Ref<Text> t_DungeonName, t_DungeonDescription;
  Ref<Image> img_title, img_bg;

  Ref<ImageSpritesContainer> spritesContainer;

  void Refresh(const std::string& areaId, bool Unlocked);

  HAS_MEMBERS(TaskGroupItem)

 private:
  void ShowOpenArea(const AreaItem& area);
  void ShowNewArea(const AreaItem& area);
  void ShowDungeon(const AreaItem& area, bool isOpen);
};

}  // namespace tansy

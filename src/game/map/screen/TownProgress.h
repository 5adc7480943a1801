#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

struct AreaItem;
struct TaskItem;

/// Two cards on the town's screen. The first shows the progress in the current area; a tap on it opens the
/// collection book with the list of areas. The second shows the task to do next; a tap on it moves the camera
/// to the place of the task.
class TownProgress : public Component {
 public:
  void Refresh();

  void OnCreate() override;
  void OnActivate() override { Refresh(); }
  void OnLateFrame() override;

  HAS_MEMBERS(TownProgress)

 private:
  void ShowArea(const AreaItem* area);
  void ShowTask(const TaskItem* task);
  /// Shows which items the player still needs for the task: the first one on the card's button, the others on
  /// its picture. If the player lacks coins or needs nothing more, the button shows the task's price in coins
  /// instead.
  void ShowWhatIsMissing(const TaskItem& task);

  Ref<SceneObject> AreaCard, NextCard;
  Ref<Text> AreaName, AreaCount, NextName, NextCost;
  Ref<Slider> AreaBar;
  Ref<Image> NextPicture;
  Ref<Button> Btn_Next;
  Ref<SceneObject> Coin;
  Ref<Node> NextThing;
  std::vector<Ref<Node>> Missing;
  IconSlot thingOnButton_;
  std::array<IconSlot, 2> thingsOnPicture_;
  std::string taskId_;
  /// Whether the player's coins, items or tasks have changed since the cards were last updated.
  bool isOld_ = false;
};

}  // namespace tansy

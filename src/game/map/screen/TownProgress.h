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

/// Two cards on the map's screen: how far the present area is, and what can be done there next. A tap
/// on the first shows what finished areas bring, one on the second leads to that task's place.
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
  /// The first thing that is missing stands on the button, coins before all others, and the rest on the
  /// picture.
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
  /// Coins, things or tasks have changed since the cards were written.
  bool isOld_ = false;
};

}  // namespace tansy

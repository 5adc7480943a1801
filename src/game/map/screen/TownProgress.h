#pragma once

#include <memory>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"

namespace tansy {

struct AreaItem;
struct TaskItem;

/// Two cards on the map's screen: how far the present area is, and what can be done there next. A
/// tap on the second leads to that task's place.
class TownProgress : public Component {
 public:
  void Refresh();

  void OnCreate() override;
  void OnActivate() override { Refresh(); }

  HAS_MEMBERS(TownProgress)

 private:
  void ShowArea(const AreaItem* area);
  void ShowTask(const TaskItem* task);

  Ref<SceneObject> AreaCard, NextCard;
  Ref<Text> AreaName, AreaCount, NextName, NextCost;
  Ref<Slider> AreaBar;
  Ref<Image> NextPicture;
  Ref<Button> Btn_Next;
  std::string taskId_;
};

}  // namespace tansy

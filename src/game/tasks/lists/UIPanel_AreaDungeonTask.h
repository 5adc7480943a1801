#pragma once

#include <memory>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

struct TaskItem;

/// A panel about one task of a dungeon. Completes the task or leads to its board. Unused by this game.
class UIPanel_AreaDungeonTask : public UIPanelBase {
 public:
  Ref<Text> text_Title, text_Des;
  Ref<Button> btn_Show;
  Ref<Text> t_Show;
  Ref<Button> btn_Goto;
  Ref<Text> t_Goto;
  std::shared_ptr<const TaskItem> taskItem;

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_AreaDungeonTask)

 private:
  void Draw();
};

}  // namespace tansy
